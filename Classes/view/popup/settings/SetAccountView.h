#pragma once

#include "view/popup/PopupBaseView.h"

/** Binds the player to an account of the platform. */
class SetAccountView : public PopupBaseView
{
public:
    static SetAccountView* create();
};
