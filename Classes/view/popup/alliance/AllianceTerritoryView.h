#pragma once

#include "view/popup/PopupBaseView.h"

/** The alliance's buildings on the world map. */
class AllianceTerritoryView : public PopupBaseView
{
public:
    static AllianceTerritoryView* create(unsigned tileIndex, bool fromTile);
};
