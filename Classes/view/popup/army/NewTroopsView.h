#pragma once

#include "view/popup/PopupBaseView.h"

/** The player's troops. */
class NewTroopsView : public PopupBaseView
{
public:
    static NewTroopsView* create();
};
