#pragma once

#include "view/popup/PopupBaseView.h"

/** Invites players, for gifts. */
class InviteForGiftView : public PopupBaseView
{
public:
    static InviteForGiftView* create();
};
