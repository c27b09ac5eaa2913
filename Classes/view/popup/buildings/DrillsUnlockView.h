#pragma once

#include "view/popup/PopupBaseView.h"

class DrillsUnlockView : public PopupBaseView
{
public:
    static DrillsUnlockView* create(int buildKey, int pos);
};
