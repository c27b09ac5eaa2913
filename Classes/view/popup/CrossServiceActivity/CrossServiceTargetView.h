#pragma once

#include "view/popup/PopupBaseView.h"

/** Targets and rankings of the war between servers. */
class CrossServiceTargetView : public PopupBaseView
{
public:
    static CrossServiceTargetView* create();
};
