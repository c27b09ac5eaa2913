#pragma once

#include "view/popup/PopupBaseView.h"

/** What an upgrade needs. */
class BuildUpgradeView : public PopupBaseView
{
public:
    static BuildUpgradeView* create(int buildKey, int unused);
};
