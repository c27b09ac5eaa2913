#pragma once

#include "view/popup/PopupBaseView.h"

class WorldCityInfo;

/** A wild monster, and the attack on it. */
class WildMonsterPopUp : public PopupBaseView
{
public:
    static WildMonsterPopUp* create(WorldCityInfo& tile);
};
