/*
 * Gives alliance requests two helpers, for optional text parameters and for the map.
 */
#include "Net/command/AllianceCommand.h"

#include "controller/WorldController.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/WorldMapView.h"

void AllianceCommand::putUnlessEmpty(const char* key, const std::string& value)
{
    if (!value.empty())
        putParam(key, value);
}

void AllianceCommand::reloadWorldMap()
{
    WorldMapView* view = WorldMapView::instance();
    // Without a view, a ready march view and a map, nothing is updated.
    if (view && WorldController::getInstance()->isMarchViewReady && view->m_map)
        view->m_map->updateDynamicMap({-1, -1});
}
