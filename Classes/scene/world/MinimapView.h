#pragma once

#include "view/popup/PopupBaseView.h"

/** A whole kingdom in small. */
class MinimapView : public PopupBaseView
{
public:
    static MinimapView* create(int kingdomId);
};
