/*
 * Turns a tile index into a coordinate text and leads from a popup to a place or a march on the
 * world map. A tapped place flashes first, and its callback then does the jump, which closes the
 * popups.
 */
#include "view/popup/alliance/WarPlaces.h"

#include "Ext/CC_ITOA.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/node/Node.h"
#include "scene/cropscene/ShownCity.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/world/GoToTile.h"

std::string WarPlaces::coordinatesOf(int tile)
{
    const Point point = WorldController::getPointByIndex(tile);
    return std::string(CC_ITOA(static_cast<double>(point.x))) + "," + CC_ITOA(static_cast<double>(point.y));
}

void WarPlaces::flashThen(Node* place, RefObject* target, Handler<> showPlace)
{
    // A second tap during the flash drops the running sequence with its pending callback, so the
    // place is shown once, half a second after the last tap.
    place->stopAllActions();
    place->runAction(Sequence::create(FadeTo::create(0.25f, 110), FadeTo::create(0.2f, 2),
                                      DelayTime::create(0.05f), VoidCallback::create(target, showPlace)));
}

void WarPlaces::showTile(int tile)
{
    PopupViewController::getInstance()->removeAllPopupView();
    goToTileAndOpenIt(tile);
}

void WarPlaces::followMarch(const std::string& uuid)
{
    PopupViewController::getInstance()->removeAllPopupView();
    WorldController* world = WorldController::getInstance();
    // Set before the map is updated or the scene changes, so that it is already in place for
    // either.
    world->extendMarchUuid = uuid;
    if (WorldMapView* map = shownMap())
        map->m_map->updateDynamicMap(world->selfCityPoint);
    else
        SceneController::getInstance()->gotoScene(SceneController::sceneWorld);
}
