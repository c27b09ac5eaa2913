/*
 * Adds a flag code to the general placement view. The code is kept unchanged from create() on, so
 * the banner previewed is also the one asked for.
 */
#pragma once

#include "scene/world/TerritoryPlacementView.h"

/** Chooses the place for a banner, which costs gold. */
class TerritoryBannerPopupView : public TerritoryPlacementView
{
public:
    static TerritoryBannerPopupView* create(int tileIndex, const std::string& flag)
    {
        return createPlacement<TerritoryBannerPopupView>(tileIndex, flag);
    }
    TerritoryBannerPopupView(int tileIndex, const std::string& flag);

private:
    void addPicture() override;
    CommandBase* createCommand(unsigned index) const override;
    void addConfirmLabel() override;

    const std::string m_flag;
};
