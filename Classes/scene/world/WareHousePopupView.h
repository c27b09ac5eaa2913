/*
 * Declares a placement view that leaves the common work to its base class and overrides just the
 * picture and the command.
 */
#pragma once

#include "scene/world/TerritoryPlacementView.h"

/** Chooses the place for an alliance's warehouse. */
class WareHousePopupView : public TerritoryPlacementView
{
public:
    static WareHousePopupView* create(int tileIndex)
    {
        return createPlacement<WareHousePopupView>(tileIndex);
    }
    explicit WareHousePopupView(int tileIndex);

private:
    void addPicture() override;
    CommandBase* createCommand(unsigned index) const override;
};
