#pragma once

#include "model/TrainDragonInfo.h"
#include "view/popup/PopupBaseView.h"

/** A dragon in training has reached a level. */
class DragonLevelUpPopUpView : public PopupBaseView
{
public:
    static DragonLevelUpPopUpView* create();
    void setDate(TrainDragonInfo info);
};
