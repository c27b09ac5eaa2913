#pragma once

#include "view/popup/PopupBaseView.h"

/** The lord's skills. */
class UseSkillPopUpView : public PopupBaseView
{
public:
    static UseSkillPopUpView* create();
};
