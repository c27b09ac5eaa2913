#pragma once

#include "view/popup/PopupBaseView.h"

/** The door to the alliances' dragon battle. */
class DragonBattleJoinView : public PopupBaseView
{
public:
    static DragonBattleJoinView* create();
};
