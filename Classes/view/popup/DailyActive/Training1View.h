#pragma once

#include "view/popup/PopupBaseView.h"

/** The door to the trial. */
class Training1View : public PopupBaseView
{
public:
    static Training1View* create();
};
