#pragma once

#include "view/popup/PopupBaseView.h"

/** Raises a skill of the lord. */
class GeneralSkillUpdatePopUpView : public PopupBaseView
{
public:
    static GeneralSkillUpdatePopUpView* create();
};
