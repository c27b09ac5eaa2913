#pragma once

#include "view/popup/PopupBaseView.h"

/** Welcomes the player to his alliance. */
class AllianceJoinPushPopupView : public PopupBaseView
{
public:
    static AllianceJoinPushPopupView* create();
};
