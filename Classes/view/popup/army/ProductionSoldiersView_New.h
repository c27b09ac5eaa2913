#pragma once

#include "view/popup/PopupBaseView.h"

/** Trains soldiers or builds traps. */
class ProductionSoldiersView_New : public PopupBaseView
{
public:
    static ProductionSoldiersView_New* create(int buildKey);
};
