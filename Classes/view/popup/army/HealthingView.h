#pragma once

#include "view/popup/PopupBaseView.h"

/** The healing that runs. */
class HealthingView : public PopupBaseView
{
public:
    static HealthingView* create(int buildKey);
};
