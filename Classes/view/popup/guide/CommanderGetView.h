#pragma once

#include "view/popup/PopupBaseView.h"

/** Hands the player a commander. */
class CommanderGetView : public PopupBaseView
{
public:
    static CommanderGetView* create();
};
