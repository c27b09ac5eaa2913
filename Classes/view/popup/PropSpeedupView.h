#pragma once

#include "view/popup/PopupBaseView.h"

/** Speeds up a building's queue with items. */
class PropSpeedupView : public PopupBaseView
{
public:
    static PropSpeedupView* show(int propType, int buildKey, int qid);
};
