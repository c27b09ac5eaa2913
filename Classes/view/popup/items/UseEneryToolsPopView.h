#pragma once

#include "view/popup/PopupBaseView.h"

/** Uses items that give stamina. */
class UseEneryToolsPopView : public PopupBaseView
{
public:
    static UseEneryToolsPopView* create();
};
