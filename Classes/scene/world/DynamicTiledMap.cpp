/*
 * Moves the ground of the world map and decides what has to be laid out or asked for. Each new
 * position is first checked for a crossing into another kingdom; if there is none, the map moves,
 * and once the centre has gone far enough from the last layout, the ground is laid out round it
 * and its tiles are requested. Then the neighbours seen in the corners of the screen get their
 * turn. Kingdoms and tiles both lie in slanted grids, so two similar conversions lead from a view
 * point to a cell and to a tile. Much depends on the player's current kingdom, so steps that
 * compare old and new must run before it changes.
 */
#include "scene/world/DynamicTiledMap.h"

#include "Ext/Everyday.h"
#include "Ext/ZVViewport.h"
#include "Net/command/WorldTileCommands.h"
#include "controller/GuideController.h"
#include "controller/PopupViewController.h"
#include "controller/WorldController.h"
#include "engine/director/Director.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ShownCity.h"
#include "scene/world/QJMapMaskLayer.h"
#include "scene/world/WorldMapView.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr Point halfTile = WorldMapView::halfTile;
constexpr Point halfBlock = {154112, 77056}; // of a kingdom with the strip beside it
constexpr int maskCount = 9;

// How far the screen's centre may travel before the ground is laid out anew, in half tiles
constexpr float sidewaysSlack = 5;
constexpr float uprightSlack = 10;

/** From half steps to whole ones, away from 0. */
float halfRound(double halves)
{
    // The cast drops the fraction first. 0.9 gives 0, 1 and 2.9 both give 1, 3 gives 2, and -1.5
    // gives -1, so everything between -1 and 1 belongs to the middle cell.
    const auto whole = static_cast<long long>(halves);
    return static_cast<float>((whole + (whole > 0) - (whole < 0)) / 2);
}

Point currentCell()
{
    return WorldController::getServerPosById(player().currentServerId);
}

Point currentOrigin()
{
    return WorldController::getInstance()->getServerViewPosByPos(currentCell());
}

/** In the grid of kingdoms. */
Point cellAt(const Point& viewPoint)
{
    const Point away = viewPoint - WorldController::getInstance()->serverMapCenter;
    // Distances are in half blocks, and the grid's axes run diagonally. One half block right and
    // one up gives sums of 2 and 0, which round to the cell one step along x; 0.4 right and 0.3 up
    // stays in the current cell.
    const double across = static_cast<double>(away.x) / halfBlock.x;
    const double up = static_cast<double>(away.y) / halfBlock.y;
    return currentCell() + Point(halfRound(across + up), halfRound(up - across));
}

Point middleTile()
{
    const WorldController* world = WorldController::getInstance();
    return {static_cast<float>(world->mapWidth / 2), static_cast<float>(world->mapHeight / 2)};
}

/** Of the middle tile, from its kingdom's origin. */
Point middlePoint()
{
    const WorldController* world = WorldController::getInstance();
    return {static_cast<float>(world->mapViewWidth / 2), static_cast<float>(world->mapViewHeight / 2)};
}

Point nearestOnMap(const Point& tile)
{
    // Keeps both coordinates between 0 and the side less 1. A tile that comes back unchanged was
    // on the map, which callers use as a test.
    const WorldController* world = WorldController::getInstance();
    return {std::max(0.f, std::min(tile.x, static_cast<float>(world->mapWidth - 1))),
            std::max(0.f, std::min(tile.y, static_cast<float>(world->mapHeight - 1)))};
}

bool canAsk()
{
    return WorldMapView::instance() && !player().uid.empty();
}
} // namespace

DynamicTiledMap* DynamicTiledMap::create(const std::string& file, const Point& startTile, int wrapSize)
{
    auto* map = createWith<DynamicTiledMap>(&TileMap::initWithFile, file, wrapSize);
    if (!map)
        return nullptr;
    // Both centres must be set before the layout, which reads one of them. No tiles are requested
    // here; that is left to a later update.
    map->m_lastCenterTile = map->m_layoutCenterTile = startTile;
    map->layOut();
    return map;
}

// Tiles, view points and kingdoms

Point DynamicTiledMap::getTilePointByViewPoint(const Point& viewPoint)
{
    // The origin of the kingdom under the point is taken off, not that of the current one, so the
    // tile counts within its own kingdom.
    const Point origin = WorldController::getInstance()->getServerViewPosByPos(cellAt(viewPoint));
    return getTileMapPointByViewPoint(viewPoint - origin);
}

Point DynamicTiledMap::getTileMapPointByViewPoint(const Point& inKingdom)
{
    // Undoes the projection from tile to view point. A tile 3 along x and 1 along y from the
    // middle lies 2 half tiles right and 4 down; then 2 + 4 = 6 rounds to 3, and -2 + 4 = 2 rounds
    // to 1.
    const Point away = inKingdom - middlePoint();
    const float across = away.x / halfTile.x;
    const float up = away.y / halfTile.y;
    return middleTile() + Point(halfRound(across - up), halfRound(-across - up));
}

Point DynamicTiledMap::getViewPointByTilePoint(const Point& tile, int kingdomId)
{
    WorldController* world = WorldController::getInstance();
    if (kingdomId == -1)
        kingdomId = player().currentServerId;
    // Beyond the edge counts the kingdom that the nearest tile was loaded for.
    if (const Point nearest = nearestOnMap(tile); nearest != tile)
        if (const WorldCityInfo* edge = world->findTile(WorldController::getIndexByPoint(nearest)))
            kingdomId = edge->serverId;

    const Point away = tile - middleTile();
    // A tile's y grows down the screen while view points grow upwards, hence the minus in the sum
    // below.
    const Point origin = world->getServerViewPosByPos(WorldController::getServerPosById(kingdomId));
    return origin + middlePoint() + Point((away.x - away.y) * halfTile.x, -(away.x + away.y) * halfTile.y);
}

int DynamicTiledMap::getServerIdByViewPoint(const Point& viewPoint)
{
    return WorldController::getServerIdByServerPoint(cellAt(viewPoint));
}

Point DynamicTiledMap::viewPointAt(const Point& onScreen, const Point& position) const
{
    // The map's offset is taken off before the scale is divided out. With the map at (-500, -200)
    // and a scale of 0.5, the screen point (100, 100) is the view point (1200, 600).
    return {(onScreen.x - position.x) / getScaleX(), (onScreen.y - position.y) / getScaleY()};
}

// Moving

void DynamicTiledMap::setPosition(const Point& position)
{
    WorldMapView* view = WorldMapView::instance();
    // Without a view and its viewport there is nothing to keep in step, and the overlay must not
    // trigger requests or a change of kingdom of its own.
    if (!view || !view->m_viewPort || getTag() == overlayTag)
        return TileMap::setPosition(position);
    // Ends the block on dragging that a change of kingdom sets, so that block lasts just until the
    // next move.
    view->m_viewPort->setMovable(true);

    const bool hasNeighbours = WorldController::getInstance()->currentMapType == MapType::normal;
    // Worked out from the position that is asked for, before it is applied, so a move beyond the
    // world's end can be refused by leaving the map where it is.
    const Point centre = viewPointAt({view->m_halfWinSize.width, view->m_halfWinSize.height}, position);
    if (hasNeighbours && cellAt(centre) != currentCell())
    {
        // Where no kingdom lies the world ends.
        if (const int kingdom = getServerIdByViewPoint(centre))
        {
            // The change of kingdom starts from the position the map has, so the move must be
            // applied first.
            TileMap::setPosition(position);
            switchKingdom(kingdom);
        }
        return;
    }

    TileMap::setPosition(position);
    if (shownMap())
    {
        view->showAndHideUnBatchLabel();
        view->showAndHideFieldMonster();
        view->onShowAndHideSpinLb();
    }
    // This test also updates the direction, the shown coordinates and the remembered centre, so it
    // has to run on each ordinary move.
    if (!isNeedUpdate())
        return;
    updateDynamicMap(allInView);
    if (hasNeighbours)
        askForNeighbours();
}

/** The kingdom on show is always the middle block, so the map jumps back by one and the picture stays. */
void DynamicTiledMap::switchKingdom(int kingdomId)
{
    WorldMapView* view = WorldMapView::instance();
    // Must come before the change of server, because the current cell is read from the player's
    // current kingdom.
    const Point step = WorldController::getServerPosById(kingdomId) - currentCell();
    const Point shift = WorldController::getInstance()->getChangeViewPosByServerPos(step, true);
    // The shift is in the map's own space, but a position is in its parent's, so it is scaled
    // first.
    const Point target = getPosition() + Point(shift.x * getScaleX(), shift.y * getScaleY());
    PopupViewController::getInstance()->removeAllPopupView();
    view->changeServer(kingdomId);
    // Right on the border, rounding could find the centre in the old kingdom again.
    TileMap::setPosition(target);
    // Called for its effects alone: it takes the centre tile in the new kingdom as the one to lay
    // out round and ask for in the next line.
    isNeedUpdate();
    updateDynamicMap(allInView);
    askForNeighbours();
    view->onCloseTilePopup();
    view->m_viewPort->setMovable(false); // the finger's drag counts from where the map stood before
    onShowMapMask();
}

bool DynamicTiledMap::isNeedUpdate()
{
    WorldMapView* view = WorldMapView::instance();
    view->updateDirection();
    const Point centre = getTilePointByViewPoint(view->m_viewPort->getCurrentCenterGridPoint());
    if (centre == m_lastCenterTile)
        return false;
    // The centre can lie in the strip between kingdoms, off the map, so the nearest real tile is
    // shown.
    WorldMapView::showCoordinates(nearestOnMap(centre));
    m_lastCenterTile = centre;

    // The difference of the two coordinates is the way sideways in half tiles, their sum the way
    // up or down. From (600, 600), going to (603, 597) is 6 sideways and lays out anew; going to
    // (604, 604) is 8 upright and does not. The way counts from the last layout, so small moves
    // add up.
    const Point way = m_layoutCenterTile - centre;
    if (std::abs(way.x - way.y) <= sidewaysSlack && std::abs(way.x + way.y) <= uprightSlack)
        return false;
    m_layoutCenterTile = centre;
    return true;
}

void DynamicTiledMap::layOut()
{
    // Ground and overlay get the same centre and origin, or the strip's decoration would drift
    // away from the ground.
    const Point origin = currentOrigin();
    updateMap(m_layoutCenterTile, origin);
    const Node* holder = getChildByTag(overlayTag);
    if (auto* overlay = holder ? dynamic_cast<TileMap*>(holder->getChildByTag(overlayTag)) : nullptr)
        overlay->updateMap(m_layoutCenterTile, origin);
}

void DynamicTiledMap::onShowMapMask()
{
    const WorldMapView* view = WorldMapView::instance();
    if (!view || !view->m_maskLayer)
        return;
    const WorldController* world = WorldController::getInstance();
    // During a fight between kingdoms the player's home is the one they came from.
    const int home =
        GlobalData::shared()->crossKingdomFight ? player().crossFightSrcServerId : player().serverId;
    const Point leftCorner = currentOrigin() + Point(0, WorldController::kingdomSide * halfTile.y);
    for (int i = 0; i < maskCount; ++i)
    {
        auto* mask = dynamic_cast<QJMapMaskLayer*>(view->m_maskLayer->getChildByTag(maskTag + i));
        if (!mask)
            continue;
        // The mask's number picks its step from the current cell, so the masks must be placed
        // again after each change of kingdom.
        const Point step = WorldController::getChangePointByTypeNum(i);
        mask->setPosition(leftCorner + world->getChangeViewPosByServerPos(step, true));
        mask->setVisible(world->currentMapType != MapType::serverFight &&
                         WorldController::getServerIdByServerPoint(currentCell() + step) != home);
    }
}

// Asking the server

void DynamicTiledMap::updateDynamicMap(const Point& tile)
{
    if (!canAsk())
        return;
    // One negative coordinate is enough to mean the whole area. A single tile is asked for without
    // touching the layout.
    const bool isWholeArea = tile.x < 0 || tile.y < 0;
    if (isWholeArea)
        layOut();
    ask(isWholeArea ? m_layoutCenterTile : tile, -1, isWholeArea);
}

void DynamicTiledMap::updataBoderMap(const Point& tile, int kingdomId)
{
    if (canAsk())
        ask(tile, kingdomId, true);
}

/** One at a time: while an area is loading, each neighbour's latest wish waits. */
void DynamicTiledMap::askForNeighbours()
{
    const Size window = Director::shared()->getWinSize();
    // Keyed by kingdom, so a neighbour seen in two corners is asked for once, with the tile of the
    // later corner.
    std::map<int, Point> inView;
    for (const Point corner :
         {Point(0, 0), Point(0, window.height), Point(window.width, window.height), Point(window.width, 0)})
    {
        const Point viewPoint = viewPointAt(corner, getPosition());
        if (const int kingdom = getServerIdByViewPoint(viewPoint); kingdom != player().currentServerId)
            inView[kingdom] = getTilePointByViewPoint(viewPoint);
    }

    WorldController* world = WorldController::getInstance();
    for (const auto& wish : inView)
    {
        // Read anew for each wish, since a request sent for the one before can change it.
        if (world->getisAsyEnd())
        {
            updataBoderMap(wish.second, wish.first);
            continue;
        }
        // An older wish of the same kingdom is dropped first, so the queue does not grow while the
        // player drags and the newest tile wins.
        std::erase_if(world->borderLoadQueue, [&wish](const auto& old) { return old.first == wish.first; });
        world->borderLoadQueue.push_back(wish);
    }
}

void DynamicTiledMap::ask(const Point& tile, int kingdomId, bool isWholeArea)
{
    if (!GuideController::share()->m_worldMapFree)
        return;
    WorldController* world = WorldController::getInstance();
    if (kingdomId == -1)
        kingdomId = player().currentServerId;
    // On the ordinary map, kingdoms numbered above the highest open one have nothing to load.
    const bool isUnopened =
        world->currentMapType == MapType::normal && kingdomId > GlobalData::shared()->serverMax;
    if (kingdomId == 0 || isUnopened)
    {
        // Nothing is sent, so no answer will come to end the loading. It is marked as ended here,
        // or the neighbours' wishes would go on waiting.
        world->setisAsyEnd(true);
        return;
    }

    WorldMapView* view = WorldMapView::instance();
    // The stamp is taken for the same kingdom and kind of area as the command that carries it. The
    // tile sent is the nearest on the map, because the centre may lie in the strip.
    const auto stamp = static_cast<int>(view->stampRequest(kingdomId, isWholeArea));
    (new WorldCommand(nearestOnMap(tile), stamp, isWholeArea ? 0 : 1, kingdomId))->sendAndRelease();
    m_requestSent = true;
    if (isWholeArea)
        view->showLoadingIcon(true);
}
