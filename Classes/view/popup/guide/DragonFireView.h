#pragma once

#include "view/popup/PopupBaseView.h"

/** The dragon's fireworks and their price. */
class DragonFireView : public PopupBaseView
{
public:
    static DragonFireView* create();
};
