#pragma once

#include "view/popup/PopupBaseView.h"

#include <string>

class ValueArray;

/** What a purchase brought. */
class FreeListView : public PopupBaseView
{
public:
    static FreeListView* create(int packId);
    static FreeListView* create(ValueArray* rewards, const std::string& gold);
};
