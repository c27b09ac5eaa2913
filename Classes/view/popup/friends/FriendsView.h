#pragma once

#include "view/popup/PopupBaseView.h"

/** The player's friends. */
class FriendsView : public PopupBaseView
{
public:
    static FriendsView* create();
};
