#pragma once

#include "view/popup/PopupBaseView.h"

/** The alliance's rallies and wars. */
class AllianceWarView : public PopupBaseView
{
public:
    static AllianceWarView* create(int tab);
};
