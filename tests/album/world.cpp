/*
 * Shows what the world map puts up: tile rings, marches, bookmarks, the placing of buildings, the
 * throne's war and alarms. Pages about a tile first call lookAt, which clears the map, moves it
 * and waits for the area; only then can tile() or a popup count on loaded data. The helpers tapAt,
 * placing and tapAtTroops don't act themselves but return the function that a page runs later.
 * Troops, bookmarks and attacks are kept by the server or the controllers and not by the page, so
 * later pages may build on earlier ones and the order of the list counts.
 */
#include "Ext/Everyday.h"
#include "album/Album.h"
#include "controller/PopupViewController.h"

#include "Ext/CCLoadSprite.h"
#include "Net/command/BookmarkCommands.h"
#include "Net/command/WorldMarchCommand.h"
#include "controller/DynamicResourceController.h"
#include "controller/EnemyInfoController.h"
#include "controller/ToolController.h"
#include "controller/TroopsController.h"
#include "controller/WorldController.h"
#include "kit/Find.h"
#include "kit/ServerData.h"
#include "model/GlobalData.h"
#include "scene/world/ActBossPopUp.h"
#include "scene/world/AddFavorite.h"
#include "scene/world/ChangeServerCover.h"
#include "scene/world/CrossServerMoveCityPopUpView.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/FavoriteList.h"
#include "scene/world/MonsterAttackUp.h"
#include "scene/world/MonsterDetailView.h"
#include "scene/world/MoveToView.h"
#include "scene/world/NewBaseTileInfo.h"
#include "scene/world/QJShakeGuideLayer.h"
#include "scene/world/QJShakeLayer.h"
#include "scene/world/ResourceTileInfoPopUpView.h"
#include "scene/world/ScoutInfo.h"
#include "scene/world/ServerListPopUpView.h"
#include "scene/world/ThroneTile.h"
#include "scene/world/TroopInformationView.h"
#include "scene/world/WarBuildInfoPopUpView.h"
#include "scene/world/WarNoticeInfoView.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/world/CityCrashView.h"
#include "view/popup/world/GoToTile.h"
#include "view/popup/world/TreasureMapView.h"
#include "view/popup/world/WorldBannerRankView.h"
#include "view/popup/world/WorldPopupOnceView.h"
#include "view/popup/world/WorldTaskPopView.h"

namespace
{
// Main tiles, as `shell/server/data/world.json` and the show ground of the territories have them
constexpr Point ownCity = {420, 510};
constexpr Point enemyCity = {418, 507};
constexpr Point allyCity = {415, 511};
constexpr Point farm = {423, 511};
constexpr Point ironMine = {416, 514};
constexpr Point monster = {423, 513};
constexpr Point monsterCamp = {426, 508};
constexpr Point boss = {414, 517};
constexpr Point emptyLand = {422, 512};
constexpr Point freeLand = {424, 505}; // with room for a city
constexpr Point fortress = {432, 520};
constexpr Point ownGround = {430, 519};
constexpr Point enemyFortress = {406, 500};
constexpr Point mine = {429, 522};
constexpr Point warehouse = {435, 518};
constexpr Point tower = {434, 523};
constexpr Point banner = {429, 517};
constexpr Point throne = {600, 600};
constexpr Point trebuchet = {596, 596};

constexpr int treasureMap = 200044;

WorldMapView* map()
{
    return WorldMapView::instance();
}

int at(const Point& tile)
{
    return static_cast<int>(WorldController::getIndexByPoint(tile));
}

// Looks up a tile that is already loaded. It neither moves the map nor waits, so lookAt must have
// run for that place. A missing tile fails the test but lets it go on with the empty one.
WorldCityInfo& tile(const Point& place)
{
    // Static, because a reference to it is returned; all misses share this one object.
    static WorldCityInfo none;
    WorldCityInfo* found = WorldController::getInstance()->findTile(at(place));
    EXPECT_TRUE(found) << "the tile " << place.x << ", " << place.y << " is not loaded";
    return found ? *found : none;
}

void awaitArea(Album& a)
{
    // Up to 50 waits of 100 ms, thus five seconds. Running out of time is no failure here; a tile
    // that is still missing shows up in tile().
    for (int i = 0; i < 50 && map()->isLoading(); ++i)
        a.pass(100ms);
}

void lookAt(Album& a, const Point& place)
{
    // What an earlier page left on the map goes first: the tile's panel, then the popups.
    map()->onCloseTilePopup();
    if (map()->m_infoPopupLayer->getChildrenCount() > 0)
        map()->clearPopupView(); // which also ends following a march
    map()->jumpToTile(place, false);
    awaitArea(a);
    a.beginsHere();
}

/** Looks there, and opens what a tap on the tile opens. */
auto tapAt(const Point& place)
{
    // The place is captured by copy: the function runs long after this call has returned, when a
    // reference to the parameter might lead nowhere.
    return [place](Album& a)
    {
        lookAt(a, place);
        map()->openTilePanel(at(place));
        a.pass(500ms);
    };
}

NewBaseTileInfo* ring()
{
    return findIn<NewBaseTileInfo>(map()->m_ringLayer);
}

/** The building that an alliance's leader places there. */
auto placing(WorldCityType kind, const Point& place)
{
    return [kind, place](Album& a)
    {
        lookAt(a, place);
        // Set before goToPlaceBuilding starts, and by way of the controller, as that call is given
        // only the kind and the place.
        WorldController::getInstance()->placeTerritoryFlag = "FR";
        goToPlaceBuilding(kind, at(place));
        awaitArea(a);
    };
}

/** Troops of the player that go to the tile, or stay there; he has sent them when nobody had. */
const MarchInfo& march(Album& a, const Point& place)
{
    static const MarchInfo none;
    const auto& marches = WorldController::getInstance()->marchInfo;
    // A lambda, since the search runs twice: it refers to the controller's marches and so sees one
    // that was added in between.
    const auto find = [&] {
        return std::ranges::find_if(marches,
                                    [&](auto& each) { return each.second.endPointIndex == at(place); });
    };
    // Marches are told apart by where they end, so one to the same tile from an earlier page is
    // used again while it lasts. Thus both troop panels and the gathering tile can share one march
    // to ironMine.
    if (find() == marches.end())
    {
        // The same soldiers go to savedBattles and to the command: 200 of 107000 and 40 of 107100,
        // 240 in all.
        ValueDict* soldiers = ValueDict::create();
        soldiers->set("107000", 200);
        soldiers->set("107100", 40);
        TroopsController::getInstance()->savedBattles.push_back({.chosen = soldiers});
        (new WorldMarchCommand(at(place), MarchMethodType::ordinary, "", 0, soldiers))->sendAndRelease();
        a.pass(1s);
        a.beginsHere();
    }
    // Searched anew, because a first result at the end of the container says nothing about an
    // entry that came with the answer.
    const auto found = find();
    EXPECT_NE(found, marches.end()) << "nobody set out";
    // On success the result refers into the controller's container, so it is to be used at once,
    // before that march can be removed.
    return found == marches.end() ? none : found->second;
}

/** The tile's ring once they are there. */
auto tapAtTroops(const Point& place)
{
    return [place](Album& a)
    {
        lookAt(a, place);
        // Both times are in milliseconds: with an endTime of 95000 and a present time of 35000,
        // 60000 are left, a wait of one minute.
        const double left = march(a, place).endTime - WorldController::getInstance()->getTime();
        a.wait(std::chrono::duration<double, std::milli>(left));
        a.pass(5s); // the hint has gone
        // Looks there again after the wait, which also closes whatever has come up on the map
        // meanwhile.
        tapAt(place)(a);
    };
}

void keepBookmarks(Album& a)
{
    // The bookmarks lie in the player's own kingdom, and the numbers 2, 1 and 0 give each of the
    // three a different kind.
    const int kingdom = GlobalData::shared()->playerInfo.serverId;
    (new WorldAddFavoriteCommand("Grumble", at(enemyCity), 2, kingdom))->sendAndRelease();
    (new WorldAddFavoriteCommand("Mirela", at(allyCity), 1, kingdom))->sendAndRelease();
    (new WorldAddFavoriteCommand("Iron for winter", at(ironMine), 0, kingdom))->sendAndRelease();
    a.pass(4s); // the hints have gone
}

void ownTreasureMaps(Album& /*album*/)
{
    // Told to client and server with the same uuid and count, so that the two agree on what the
    // player owns.
    ToolController::getInstance()->addTool(treasureMap, 3, "maps");
    Server::changesPlayer(
        json(R"({"items": [{"itemId": ?, "count": 3, "uuid": "maps"}]})", std::to_string(treasureMap)));
}

/** The kingdom's war: open, and soon to begin. */
void openWar()
{
    WorldController* world = WorldController::getInstance();
    // The controller's time is in milliseconds, the times below are in seconds. The value opt lies
    // nine seconds back, st is 5400 seconds or 90 minutes away and et 9000 seconds or 150 minutes,
    // which leaves an hour between the last two.
    const double now = world->getTime() / 1000;
    ValueDict* times = ValueDict::create();
    times->set("t", 0);
    times->set("opt", now - 9);
    times->set("st", now + 5400);
    times->set("et", now + 9000);
    world->updateWorldActivityTime(times);
}

void attackByZombies()
{
    // The arguments fill the question marks from left to right: the attacker's tile, the player's
    // tile, and an arrival one hour from now. The sum is in seconds; the LL makes the product a
    // 64-bit number, as the present time in milliseconds would not fit into 32 bits.
    EnemyInfoController::getInstance()->pushEnemyData(serverData(
        json(R"({"uuid": "z", "uid": "700401", "name": "Wolves", "type": 9, "pic": "tile_pop_icon21",
            "zombieTotalPower": 12000, "attXy": ?, "xy": ?, "arrivalTime": ?})",
             at(monsterCamp), at(ownCity), (serverTime() + 3600) * 1000LL)));
}

const Album::Pages pages = {
    {"CityCrashView", [](Album& a) { a.open<CityCrashView>(); }},
    {"TreasureMapView", [](Album& a) { a.open<TreasureMapView>(3, treasureMap); }},
    {"WorldBannerRankView", [](Album& a) { a.openPanel<WorldBannerRankView>(0); }},
    {"WorldPopupOnceView", [](Album& a) { a.open<WorldPopupOnceView>(); }},
    {"WorldTaskPopView", [](Album& a) { a.openPanel<WorldTaskPopView>(); }},
    {"WorldTaskPopView accepted",
     [](Album& a)
     {
         auto* view = a.openPanel<WorldTaskPopView>();
         a.pass(1s);
         a.tap(view, "m_acceptBtn");
         a.pass(1s);
         a.tap(view, "m_rightBtn");
     }},

    {"BlankTile", tapAt(emptyLand), SceneController::sceneWorld},
    {"PlayerTile own", tapAt(ownCity), SceneController::sceneWorld},
    {"PlayerTile enemy", tapAt(enemyCity), SceneController::sceneWorld},
    {"PlayerTile ally", tapAt(allyCity), SceneController::sceneWorld},
    {"ResourceTile", tapAt(farm), SceneController::sceneWorld},
    {"MonsterTile", tapAt(monsterCamp), SceneController::sceneWorld},
    {"WildMonsterPopUp", tapAt(monster), SceneController::sceneWorld},
    {"ActBossPopUp", tapAt(boss), SceneController::sceneWorld},
    {"TerritoryTile", tapAt(fortress), SceneController::sceneWorld},
    {"TerritoryTile enemy", tapAt(enemyFortress), SceneController::sceneWorld},
    {"TerritoryResourceTile", tapAt(mine), SceneController::sceneWorld},
    {"TerritoryWarehouseTile", tapAt(warehouse), SceneController::sceneWorld},
    {"TerritoryTowerTile", tapAt(tower), SceneController::sceneWorld},
    {"TerritoryBannerTile", tapAt(banner), SceneController::sceneWorld},

    {"AddFavorite",
     [](Album& a)
     {
         // A call to tapAt only returns a function; the second pair of brackets runs it at once.
         tapAt(enemyCity)(a);
         a.tap(ring(), "m_addBtn");
     },
     SceneController::sceneWorld},
    {"FavoriteList none",
     [](Album& a)
     {
         lookAt(a, ownCity);
         a.openPanel<FavoriteList>();
     },
     SceneController::sceneWorld},
    {"FavoriteList",
     [](Album& a)
     {
         // The page without bookmarks has to stand above this one and the bookmarked tile below
         // it, as the marks are stored for the player.
         keepBookmarks(a);
         a.openPanel<FavoriteList>();
     },
     SceneController::sceneWorld},
    {"PlayerTile bookmarked", tapAt(enemyCity), SceneController::sceneWorld},
    {"MoveToView",
     [](Album& a)
     {
         lookAt(a, ownCity);
         a.open<MoveToView>();
     },
     SceneController::sceneWorld},
    {"ScoutInfo",
     [](Album& a)
     {
         lookAt(a, enemyCity);
         map()->addPopupView(ScoutInfo::create(tile(enemyCity)));
     },
     SceneController::sceneWorld},
    {"MonsterDetailView",
     [](Album& a)
     {
         lookAt(a, monsterCamp);
         a.open<MonsterDetailView>(at(monsterCamp));
     },
     SceneController::sceneWorld},
    {"QJShakeLayer",
     [](Album& a)
     {
         lookAt(a, ownCity);
         a.open<QJShakeLayer>(at(monster), 700201);
     },
     SceneController::sceneWorld},

    {"TroopInfoPanel",
     [](Album& a)
     {
         lookAt(a, ownCity);
         // The call to march sends troops first if none are bound for the tile, so there is a uuid
         // to show.
         map()->showTroopInfo(march(a, ironMine).uuid);
     },
     SceneController::sceneWorld},
    {"TroopInformationView",
     [](Album& a)
     {
         lookAt(a, ownCity);
         map()->addPopupView(TroopInformationView::create(march(a, ironMine).uuid));
     },
     SceneController::sceneWorld},
    {"ResourceTile gathering", tapAtTroops(ironMine), SceneController::sceneWorld},
    {"ResourceTileInfoPopUpView",
     [](Album& a)
     {
         // Follows the page that waited for the troops to arrive at ironMine, so that they can be
         // at work there.
         lookAt(a, ironMine);
         a.open<ResourceTileInfoPopUpView>(tile(ironMine));
     },
     SceneController::sceneWorld},

    {"PlayerTile camp", tapAtTroops(emptyLand), SceneController::sceneWorld},

    {"MoveCityPopUpView",
     [](Album& a)
     {
         lookAt(a, freeLand);
         // The touch is set before the view opens, as if the player had tapped the free land: the
         // tile's point on the map, turned into world coordinates and raised by 64.
         PopupViewController::getInstance()->setTouchPos(
             map()->m_map->convertToWorldSpace(map()->m_map->getViewPointByTilePoint(freeLand)) +
             Point(0, 64));
         a.open<MoveCityPopUpView>(MoveCityType::city, 0);
     },
     SceneController::sceneWorld},
    {"CrossServerMoveCityPopUpView", [](Album& a) { a.open<CrossServerMoveCityPopUpView>(); },
     SceneController::sceneWorld},
    {"CrossServerAlertPopUpView", [](Album& a) { a.open<CrossServerAlertPopUpView>(); },
     SceneController::sceneWorld},
    {"AllianceAreaPopupView", placing(WorldCityType::fortress, freeLand), SceneController::sceneWorld},
    {"SuperMinePopupView", placing(WorldCityType::superMine, ownGround), SceneController::sceneWorld},
    {"QJAddTowerPopup", placing(WorldCityType::tower, ownGround), SceneController::sceneWorld},
    {"WareHousePopupView", placing(WorldCityType::warehouse, ownGround), SceneController::sceneWorld},
    {"TerritoryBannerPopupView", placing(WorldCityType::banner, ownGround), SceneController::sceneWorld},

    {"ThroneTile",
     [](Album& a)
     {
         // The war's times must be known before the throne's tile is made.
         openWar();
         lookAt(a, throne);
         ThroneTile::create(tile(throne));
     },
     SceneController::sceneWorld},
    {"TrebuchetTile",
     [](Album& a)
     {
         lookAt(a, trebuchet);
         TrebuchetTile::create(tile(trebuchet));
     },
     SceneController::sceneWorld},
    {"WarBuildInfoPopUpView",
     [](Album& a)
     {
         lookAt(a, throne);
         a.open<WarBuildInfoPopUpView>(tile(throne));
     },
     SceneController::sceneWorld},
    {"WarBuildInfoPopUpView fights",
     [](Album& a)
     {
         lookAt(a, throne);
         auto* view = a.open<WarBuildInfoPopUpView>(tile(throne));
         a.pass(500ms);
         a.tap(view, "m_historyBtn");
     },
     SceneController::sceneWorld},
    {"WarBuildInfoPopUpView kings",
     [](Album& a)
     {
         lookAt(a, throne);
         auto* view = a.open<WarBuildInfoPopUpView>(tile(throne));
         a.pass(500ms);
         a.tap(view, "m_kingRecordBtn");
     },
     SceneController::sceneWorld},
    {"WarNoticeInfoView", [](Album& a) { a.open<WarNoticeInfoView>(); }, SceneController::sceneWorld},

    {"MinimapView",
     [](Album& a)
     {
         lookAt(a, ownCity);
         // Gives the minimap's resources up to ten seconds, 100 waits of 100 ms, to be there
         // before it is shown.
         for (int i = 0; i < 100 && !DynamicResourceController::getInstance()->checkMinimapViewResource();
              ++i)
             a.pass(100ms);
         map()->showMiniMap();
         a.pass(3s);
     },
     SceneController::sceneWorld},
    {"ServerListPopUpView", [](Album& a) { a.openPanel<ServerListPopUpView>(); },
     SceneController::sceneWorld},
    {"ChangeServerCover", [](Album& a) { a.open<ChangeServerCover>(2); }, SceneController::sceneWorld},
    {"QJShakeGuideLayer",
     [](Album& a)
     {
         lookAt(a, ownCity);
         UIComponent::getInstance()->showShakeGuideLayer();
         // Hides the constant of the same name within this function.
         auto* banner = findIn<QJShakeGuideLayer>(a.scene());
         a.node(banner, "m_head")->addChild(CCLoadSprite::createSprite("MonsterAttack_4.png"));
         a.pass(2s);
     },
     SceneController::sceneWorld},
    {"MonsterAttackUp",
     [](Album& a)
     {
         // This page stands last, as the attack goes on and would show in pages after it.
         attackByZombies(); // from now on the screen's edges glow
         a.open<MonsterAttackUp>();
     },
     SceneController::sceneWorld},
};

// The maps are given before the pages, since TreasureMapView is opened for 3 of them.
const Album::Chapter chapter("world", pages, {.begin = ownTreasureMaps});
} // namespace
