#pragma once

#include "view/popup/PopupBaseView.h"

/** The switches of sound, music and what else the player turns on and off. */
class InnerSettingView : public PopupBaseView
{
public:
    static InnerSettingView* create();
};
