/*
 * Looks the record up anew at each access and falls back on its copy when the index or the kingdom
 * no longer matches.
 */
#include "scene/world/HeldTile.h"

#include "controller/WorldController.h"

HeldTile::HeldTile(unsigned index)
{
    if (const WorldCityInfo* tile = WorldController::getInstance()->findTile(index))
        m_copy = *tile;
}

WorldCityInfo& HeldTile::operator*() const
{
    // Every kingdom has the same indexes.
    WorldCityInfo* tile = WorldController::getInstance()->findTile(m_copy.cityIndex);
    return tile && tile->cityIndex == m_copy.cityIndex && tile->serverId == m_copy.serverId ? *tile : m_copy;
}
