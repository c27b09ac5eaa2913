#pragma once

#include "view/popup/PopupBaseView.h"

/** What each level of a building gives. */
class BuildMoreInfoView : public PopupBaseView
{
public:
    static BuildMoreInfoView* create(int buildKey, bool flag, int source);
};
