#pragma once

#include "view/popup/PopupBaseView.h"

/** The quests. */
class AchievementNewPopUpView : public PopupBaseView
{
public:
    static AchievementNewPopUpView* create();
};
