#pragma once

#include "view/popup/PopupBaseView.h"

/** The random gift pack. */
class RandPackView : public PopupBaseView
{
public:
    static RandPackView* create();
};
