/*
 * Declares the ring for empty and fogged land. create goes through the shared createRing, while
 * the overrides and private handlers supply the tile's own buttons.
 */
#pragma once

#include "scene/world/NewBaseTileInfo.h"

/** The ring of empty land, and of land in dense fog. */
class BlankTile : public NewBaseTileInfo
{
public:
    static BlankTile* create(WorldCityInfo& tile) { return createRing<BlankTile>(tile); }
    explicit BlankTile(WorldCityInfo& tile) : NewBaseTileInfo(tile) {}
    bool init() override;

private:
    BaseTileInfo* getFavoriteView() override;
    void addButtons();
    void addFogButton();
    /* To be called once the buttons exist. */
    void setBtnState();
    /* Asked both for the look of the buttons and again when marching is tapped. */
    bool canOccupy() const;

    void onClickTeleport(RefObject* sender, unsigned event);
    void onClickOccupy(RefObject* sender, unsigned event);
    void onClickInviteTeleport(RefObject* sender, unsigned event);
    void onClickClearDenseFog(RefObject* sender, unsigned event);
    void onClearDenseGoHome();
};
