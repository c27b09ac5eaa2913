#pragma once

#include "view/popup/PopupBaseView.h"

class WorldCityInfo;

/** An event's boss, and the attack on it. */
class ActBossPopUp : public PopupBaseView
{
public:
    static ActBossPopUp* create(WorldCityInfo& tile);
};
