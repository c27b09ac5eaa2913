#pragma once

#include "view/popup/PopupBaseView.h"

/** The game's servers, for the player to choose one. */
class LoginServiceView : public PopupBaseView
{
public:
    static LoginServiceView* create(int kind);
};
