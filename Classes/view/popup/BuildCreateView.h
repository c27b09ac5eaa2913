#pragma once

#include "view/popup/PopupBaseView.h"

/** What can be built on a free slot. */
class BuildCreateView : public PopupBaseView
{
public:
    static BuildCreateView* create(int slot);
};
