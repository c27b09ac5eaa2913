#pragma once

#include "view/popup/PopupBaseView.h"

/** Chooses the player's portrait. */
class ChangePicView : public PopupBaseView
{
public:
    static ChangePicView* create();
};
