/*
 * Binds the general placement view to one resource type, which stays fixed from create() on and
 * decides both picture and command.
 */
#pragma once

#include "scene/world/TerritoryPlacementView.h"

/** Chooses the place for a super mine. */
class SuperMinePopupView : public TerritoryPlacementView
{
public:
    static SuperMinePopupView* create(WorldResourceType type, int tileIndex)
    {
        return createPlacement<SuperMinePopupView>(type, tileIndex);
    }
    SuperMinePopupView(WorldResourceType type, int tileIndex);

private:
    void addPicture() override;
    CommandBase* createCommand(unsigned index) const override;

    const WorldResourceType m_resType;
};
