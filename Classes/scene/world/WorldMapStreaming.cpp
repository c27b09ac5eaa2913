/*
 * Takes in the map's data area by area and turns it into tiles on the screen. stampRequest notes
 * when an area was asked for; callBackMapInfo drops outdated replies and has the others parsed on
 * a worker thread, and addCityInMainThread passes them to takeArea in the order they came.
 * takeArea fills the records and queues the tiles, which drawPendingTiles builds a few at a time
 * until endLoading lets the next waiting border area be requested. Popups, moves and marches that
 * were waiting for the player's own kingdom are started from takeArea as well.
 */
#include "scene/world/WorldMapView.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CCThreadManager.h"
#include "Ext/Everyday.h"
#include "controller/AllianceManager.h"
#include "controller/PopupViewController.h"
#include "controller/WorldController.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "model/ItemId.h"
#include "model/PlayerInfo.h"
#include "scene/world/AllianceAreaPopupView.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/FootprintView.h"
#include "scene/world/MoveCityPopUpView.h"
#include "scene/world/NewBaseTileInfo.h"
#include "scene/world/QJAddTowerPopup.h"
#include "scene/world/SuperMinePopupView.h"
#include "scene/world/TerritoryBannerPopupView.h"
#include "scene/world/WareHousePopupView.h"
#include "scene/world/WorldArea.h"

#include <algorithm>
#include <utility>

namespace
{
constexpr int tilesInFrame = 41;

// Returns null for a type that has no placement popup, so the caller has to check.
PopupBaseView* createPlacement(const WorldController& world)
{
    switch (world.placeTerritoryType)
    {
    case WorldCityType::fortress:
        return AllianceAreaPopupView::create(world.placeTerritoryUid, world.placeTerritoryIndex);
    case WorldCityType::superMine:
        return SuperMinePopupView::create(world.placeTerritoryResType, world.placeTerritoryIndex);
    case WorldCityType::tower:
        return QJAddTowerPopup::create(world.placeTerritoryUid, world.placeTerritoryIndex);
    case WorldCityType::banner:
        return TerritoryBannerPopupView::create(world.placeTerritoryIndex, world.placeTerritoryFlag);
    case WorldCityType::warehouse:
        return WareHousePopupView::create(world.placeTerritoryIndex);
    default:
        return nullptr;
    }
}
} // namespace

/** A band along the map's diagonal, which stands upright on the screen. */
std::vector<unsigned> WorldMapView::getCurrentTile(const Point& centre, int longSide, int shortSide,
                                                   int width)
{
    const int half = shortSide / 2 + longSide / 2;
    const int shift = longSide / 2 - shortSide / 2;
    // Converting a float beyond the range of int is undefined, so a far-off centre is limited
    // first. Tiles outside the map are dropped in the loop below.
    const auto column = static_cast<int>(std::clamp(centre.x, -1e5f, 1e5f));
    const auto row = static_cast<int>(std::clamp(centre.y, -1e5f, 1e5f));
    std::vector<unsigned> tiles;
    for (int i = 0; i < 2 * half; ++i)
    {
        const int x = column - half + i;
        // The columns start ever higher while i < shortSide, then ever lower. With longSide 4 and
        // shortSide 2, half is 3 and shift 1: columns 0 and 1 start at row - 2 and row - 3,
        // columns 2 and 3 at row - 3 and row - 2.
        const int first = i < shortSide ? row - shift - 1 - i : row + i - half - shortSide;
        const int rows = 2 * (i < longSide ? std::min(i + 1, shortSide) : 2 * half + 1 - i);
        for (int y = first; y < first + rows; ++y)
            if (WorldController::isInMap(x, y))
                tiles.push_back(x + y * width + 1);
    }
    return tiles;
}

// The margin counts in tiles and widens the window on all four sides; the point must already be in
// screen coordinates.
bool WorldMapView::isInWinsize(const Point& onScreen, int margin)
{
    const Size window = Director::shared()->getWinSize();
    const Size beyond = WorldController::tileSize * static_cast<float>(margin);
    return onScreen.x >= -beyond.width && onScreen.x < window.width + beyond.width &&
           onScreen.y > -beyond.height && onScreen.y < window.height + beyond.height;
}

// Requests

bool WorldMapView::isLoading() const
{
    // Covers the three stages in turn: a request not yet ended, areas being parsed or waiting
    // their turn, and tiles still to be drawn.
    return !WorldController::getInstance()->getisAsyEnd() || !m_arrivals.empty() || m_isCreatingCities;
}

/** Only a newer whole area of the same kingdom outdates a reply. */
unsigned WorldMapView::stampRequest(int kingdomId, bool isWholeArea)
{
    const auto stamp = static_cast<unsigned>(Clock::now());
    if (isWholeArea)
        m_areaStamps[kingdomId] = stamp;
    else
        m_areaStamps.try_emplace(kingdomId, stamp);
    return stamp;
}

void WorldMapView::onSendHelpCmd()
{
    WorldController* world = WorldController::getInstance();
    auto& waiting = world->borderLoadQueue;
    while (!waiting.empty())
    {
        const auto [kingdom, tile] = waiting.front();
        // The entry was copied and is removed before the request goes out, so it can't be sent a
        // second time.
        waiting.erase(waiting.begin());
        m_map->updataBoderMap(tile, kingdom);
        // Nothing is asked of a place without an open kingdom, so no reply would bring up the next one.
        if (!world->getisAsyEnd())
            return;
    }
}

/** Whatever is under way belongs to a map that has been left. */
void WorldMapView::forgetRequests()
{
    // Without stamps callBackMapInfo turns down replies to earlier requests, and a worker that
    // finishes late finds an empty queue in addCityInMainThread.
    m_areaStamps.clear();
    m_arrivals.clear();
    m_pendingTiles.clear();
    m_isCreatingCities = false;
    WorldController* world = WorldController::getInstance();
    world->borderLoadQueue.clear();
    world->setisAsyEnd(true);
}

// Replies

void WorldMapView::callBackMapInfo(ValueDict* params)
{
    const CCSafeObject<WorldArea> area = new WorldArea(params);
    // Gives up the reference that came with new; from here CCSafeObject keeps the area alive.
    area->release();
    const auto asked = m_areaStamps.find(area->kingdomId);
    // An equal stamp is accepted. After a whole area asked for at 100 and a part at 120 the
    // kingdom's stamp is still 100, so both replies pass; a whole area asked for at 150 outdates
    // them.
    if (!params->has("timeStamp") || asked == m_areaStamps.end() || area->stamp < asked->second)
    {
        LOG_INFO("the area of kingdom %d from %u is out of date", area->kingdomId, area->stamp);
        return;
    }
    WorldController* world = WorldController::getInstance();
    if (!world->isInWorld)
        return;
    m_arrivals.push_back(area);
    CCThreadManager::getInstance()->runInNewThread(this, &WorldMapView::asyncCityInfoParse, area);
}

void WorldMapView::asyncCityInfoParse(RefObject* area)
{
    // This runs on the worker, so it does no more than parse; records and nodes are left to the
    // main thread.
    static_cast<WorldArea*>(area)->parse();
    CCThreadManager::getInstance()->runInMainThread(this, &WorldMapView::addCityInMainThread, area);
}

/** A quick worker's area waits for the older ones, which would otherwise overwrite it. */
void WorldMapView::addCityInMainThread(RefObject* area)
{
    static_cast<WorldArea*>(area)->isParsed = true;
    // If B is parsed before the older A, the loop stops at A at once. When A is done, the loop
    // takes A and then B.
    while (!m_arrivals.empty() && m_arrivals.front()->isParsed)
    {
        // Holds the area while it is used, as pop_front drops the queue's reference.
        const CCSafeObject<WorldArea> next = m_arrivals.front();
        m_arrivals.pop_front();
        // The world may have been left during parsing. The area still leaves the queue, but its
        // data isn't used.
        if (WorldController::getInstance()->isInWorld)
            takeArea(*next);
    }
}

void WorldMapView::takeArea(WorldArea& area)
{
    WorldController* world = WorldController::getInstance();
    const std::vector<unsigned> tiles = area.fillRecords(*this);
    world->initMarchInfo(area.params->getArray("m"), area.kingdomId);
    world->isMarchViewReady = true;
    clearAllMarch();

    // A single tile is drawn at once and ends the loading, unless other tiles are still waiting;
    // then drawPendingTiles ends it. An empty list goes the other way and is ended there too.
    if (tiles.size() == 1)
    {
        createCity(m_cityInfo[tiles.front()]);
        if (!m_isCreatingCities)
            endLoading();
    }
    else
    {
        if (area.isWhole)
        {
            forgetFarTiles();
            // What is left of that kingdom's last area lies behind the camera.
            std::erase_if(m_pendingTiles,
                          [&](unsigned index)
                          {
                              const WorldCityInfo* tile = world->findTile(index);
                              return !tile || tile->serverId == area.kingdomId;
                          });
        }
        // drawPendingTiles takes from the back, so the newest area is drawn before what is left of
        // other kingdoms.
        m_pendingTiles.insert(m_pendingTiles.end(), tiles.begin(), tiles.end());
        m_isCreatingCities = true;
        showLoadingIcon(true);
    }

    // Areas of neighbouring kingdoms must not set off what was meant for the player's current one.
    if (area.kingdomId == player().currentServerId)
        doWhatWaitedForArea();
    post(areaLoaded);
}

void WorldMapView::drawPendingTiles()
{
    // Spreads the work so that one call doesn't stall the screen: 100 tiles take three calls, of
    // 41, 41 and 18. A tile whose record has gone uses up a turn too.
    for (int i = 0; i < tilesInFrame && !m_pendingTiles.empty(); ++i)
    {
        WorldCityInfo* tile = WorldController::getInstance()->findTile(m_pendingTiles.back());
        m_pendingTiles.pop_back();
        if (tile)
            createCity(*tile);
    }
    if (m_pendingTiles.empty())
    {
        endLoading();
        post(FootprintView::groundMarked);
    }
    showAndHideUnBatchLabel();
    showAndHideFieldMonster();
    onShowAndHideSpinLb();
}

void WorldMapView::endLoading()
{
    m_isCreatingCities = false;
    showLoadingIcon(false);
    // Must come before onSendHelpCmd, which may start a new request; set afterwards, the flag
    // would report that request as ended.
    WorldController::getInstance()->setisAsyEnd(true);
    onSendHelpCmd();
}

// What others have left for the map to do once the tiles are known

void WorldMapView::doWhatWaitedForArea()
{
    WorldController* world = WorldController::getInstance();
    if (world->openTileAfterLoad != -1)
    {
        if (NewBaseTileInfo* ring = getOpenRing())
            ring->closeImmediately();
        m_lastRing = nullptr;

        AllianceManager* alliance = AllianceManager::getInstance();
        // Types from randomMove upwards are item ids. This is worked out now because alMoveType is
        // reset before the answer is needed.
        const bool isItem = alliance->alMoveType >= ItemId::randomMove;
        if (alliance->alMoveType == AllianceManager::noMove && !world->isPlacingTerritory)
            openTilePanel(world->openTileAfterLoad);
        else
            offerMove(world->openTileAfterLoad);
        alliance->alMoveType = AllianceManager::noMove;
        // For an item move the exchange isn't reached, so a waiting placement keeps its flag.
        // Otherwise the flag is cleared even when there is no popup for the type.
        if (!isItem && std::exchange(world->isPlacingTerritory, false))
            if (PopupBaseView* placement = createPlacement(*world))
                openPopup(placement);
        alliance->inviteMailUid.clear();
        world->openTileAfterLoad = -1;
    }
    // The exchange empties the field before the call, so the same march isn't shown again with the
    // next area.
    if (!world->extendMarchUuid.empty())
        showTroopInfo(std::exchange(world->extendMarchUuid, {}));
    if (world->freshResourceTile != -1)
        playFreshResAni(std::exchange(world->freshResourceTile, -1));
}

/** The footprint appears under the last touch, so each kind of move pretends one. */
void WorldMapView::offerMove(unsigned index)
{
    AllianceManager* alliance = AllianceManager::getInstance();
    PopupViewController* popups = PopupViewController::getInstance();
    const int type = alliance->alMoveType;
    const Point centre(m_halfWinSize.width, m_halfWinSize.height);
    // The player may have scrolled on while the area was loading; it needn't be loaded again.
    const auto goTo = [&](unsigned place)
    {
        alliance->inviteMoveFlag = 1;
        jumpToTile(WorldController::getPointByIndex(place), false);
        alliance->inviteMoveFlag = 0;
    };
    MoveCityPopUpView* move = nullptr;
    // An item move stays where the player is looking; only the kinds below scroll the map to a
    // target first.
    if (type >= ItemId::randomMove)
    {
        popups->setTouchPos(centre);
        move = MoveCityPopUpView::create(MoveCityType::item, type);
    }
    else if (type == AllianceManager::moveByInvitation)
    {
        // The tile of the invitation may be taken, so the nearest free place found round it is
        // used instead.
        goTo(getBestLocIndex(static_cast<int>(index)));
        popups->setTouchPos(centre - Point(halfTile.x, 0));
        if ((move = MoveCityPopUpView::create(MoveCityType::city, 0)))
            move->addMailUid(alliance->inviteMailUid);
    }
    else if (type == AllianceManager::moveToLeader || type == AllianceManager::moveToTerritory)
    {
        goTo(index);
        popups->setTouchPos(centre + Point(0, halfTile.y / 2));
        if ((move = MoveCityPopUpView::create(MoveCityType::city, 0)))
            move->setAlMoveType(type);
    }
    if (move)
        popups->addPopupView(move);
}
