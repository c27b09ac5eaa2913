#pragma once

#include "view/popup/PopupBaseView.h"

/** The treasures to which a map leads. */
class TreasureMapView : public PopupBaseView
{
public:
    static TreasureMapView* create(int colour, int itemId);
};
