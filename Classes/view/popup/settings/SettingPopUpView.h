#pragma once

#include "view/popup/PopupBaseView.h"

/** The settings. */
class SettingPopUpView : public PopupBaseView
{
public:
    static SettingPopUpView* create();
};
