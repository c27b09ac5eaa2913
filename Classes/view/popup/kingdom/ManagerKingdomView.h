#pragma once

#include "view/popup/PopupBaseView.h"

/** What the king may do. */
class ManagerKingdomView : public PopupBaseView
{
public:
    static ManagerKingdomView* create();
};
