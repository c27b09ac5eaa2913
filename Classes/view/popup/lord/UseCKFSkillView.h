#pragma once

#include "view/popup/PopupBaseView.h"

/** The skills of a fight between kingdoms. */
class UseCKFSkillView : public PopupBaseView
{
public:
    static UseCKFSkillView* create();
};
