#pragma once

#include "view/popup/PopupBaseView.h"

/** What opens the next fortress. */
class TerritoryUnlockTipsView : public PopupBaseView
{
public:
    static TerritoryUnlockTipsView* create(const std::string& name, int territoryNum);
};
