/*
 * Declares the ring for a monster camp tile: create passes the tile to createRing, and init picks
 * the buttons that lead to the private handlers.
 */
#pragma once

#include "scene/world/NewBaseTileInfo.h"

/** The ring of a monster camp. */
class MonsterTile : public NewBaseTileInfo
{
public:
    static MonsterTile* create(WorldCityInfo& tile) { return createRing<MonsterTile>(tile); }
    explicit MonsterTile(const WorldCityInfo& tile) : NewBaseTileInfo(tile) {}
    bool init() override;

private:
    BaseTileInfo* getFavoriteView() override;
    void onInfoClick(RefObject* sender, unsigned event);
    void onClickOccupy(RefObject* sender, unsigned event);
    void onAllianceActClick(RefObject* sender, unsigned event);
    void yesFun();
};
