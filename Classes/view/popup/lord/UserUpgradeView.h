#pragma once

#include "view/popup/PopupBaseView.h"

/** The lord has reached a new level. */
class UserUpgradeView : public PopupBaseView
{
public:
    static UserUpgradeView* create();
};
