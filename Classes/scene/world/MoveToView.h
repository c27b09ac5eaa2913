#pragma once

#include "view/popup/PopupBaseView.h"

/** Asks where on the map to go. */
class MoveToView : public PopupBaseView
{
public:
    static MoveToView* create();
};
