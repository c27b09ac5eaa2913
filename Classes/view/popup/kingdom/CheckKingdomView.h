#pragma once

#include "view/popup/PopupBaseView.h"

/** Who rules a kingdom. */
class CheckKingdomView : public PopupBaseView
{
public:
    static CheckKingdomView* create(int serverId);
};
