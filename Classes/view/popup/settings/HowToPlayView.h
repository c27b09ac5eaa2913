#pragma once

#include "view/popup/PopupBaseView.h"

/** How the game is played. */
class HowToPlayView : public PopupBaseView
{
public:
    static HowToPlayView* create();
};
