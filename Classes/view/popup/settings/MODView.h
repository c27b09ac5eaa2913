#pragma once

#include "view/popup/PopupBaseView.h"

/** What a moderator does. */
class MODView : public PopupBaseView
{
public:
    static MODView* create();
};
