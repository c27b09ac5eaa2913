/*
 * Shows the alliance's screens in two chapters: one for a member and, after leaveAlliance, one for
 * a player without an alliance. Pages built from a tile's data name the world scene as a third
 * value and get the tile through tile(), which moves the map there and has the server asked for
 * the details before the panel is made. Other helpers open a panel, let a second pass for its
 * contents and then touch a row or a header. Several pages first change shared state in GlobalData
 * or AllianceInfo::own(), because the panel is to be built from it.
 */
#include "album/Album.h"
#include "controller/PopupViewController.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/AllianceAdminCommands.h"
#include "controller/AllianceManager.h"
#include "controller/ShakeController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/node/Scene.h"
#include "kit/Find.h"
#include "model/AllianceInfo.h"
#include "model/AllianceTerritoryInfo.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/alliance/AllianceShopView.h"
#include "view/popup/alliance/AllianceSignCell.h"
#include "view/popup/alliance/AllianceSignDetailed.h"
#include "view/popup/alliance/AllianceSignView.h"
#include "view/popup/alliance/AllianceTerritoryInfoCell.h"
#include "view/popup/alliance/AllianceTerritoryView.h"
#include "view/popup/alliance/AllianceWarCell.h"
#include "view/popup/alliance/AllianceWarResultView.h"
#include "view/popup/alliance/AllianceWarView.h"
#include "view/popup/alliance/AllianceZonePopView.h"
#include "view/popup/alliance/CheckAllianceInfoView.h"
#include "view/popup/alliance/CreateAllianceView.h"
#include "view/popup/alliance/JoinAlliaceCell.h"
#include "view/popup/alliance/JoinAllianceView.h"
#include "view/popup/alliance/JoinRecAllianceTipView.h"
#include "view/popup/alliance/PlayerRankListView.h"
#include "view/popup/alliance/QJAllianceShakeLayer.h"
#include "view/popup/alliance/RwdShowView.h"
#include "view/popup/alliance/TerritoryBannerChoseView.h"
#include "view/popup/alliance/TerritoryFunctionView.h"
#include "view/popup/alliance/TerritoryInfoDetailView.h"
#include "view/popup/alliance/TerritoryInformationView.h"
#include "view/popup/alliance/TerritoryResourceDetailView.h"
#include "view/popup/alliance/TerritoryResourceInfoView.h"
#include "view/popup/alliance/TerritoryTowerTipsView.h"
#include "view/popup/alliance/TerritoryUnlockTipsView.h"
#include "view/popup/alliance/TerritoryWarehouseDetailView.h"
#include "view/popup/alliance/TerritoryWarehouseView.h"
#include "view/popup/alliance/UpdateAllianceInfoView.h"
#include "view/popup/alliance/YuanJunDetailView.h"
#include "view/popup/alliance/YuanJunTipView.h"

namespace
{
// What the alliance has on the map; see `shell/server/data/world.json`.
constexpr Point fortress = {432, 520};
// Places are tile coordinates; WorldController::getIndexByPoint turns them into the index that the
// map and some panels take.
constexpr Point mine = {429, 522};
constexpr Point warehouse = {435, 518};
constexpr Point turret = {434, 523};
constexpr Point banner = {429, 517};
constexpr Point allyCity = {415, 511};

// Brings the map to the place and returns the tile that the controller holds, by reference. Used
// as an argument, it runs to its end before the panel is made, so the server has had its second to
// send the details. It needs the world scene, since it works on the current WorldMapView.
WorldCityInfo& tile(Album& a, const Point& place)
{
    WorldMapView* map = WorldMapView::instance();
    map->jumpToTile(place, false);
    // Gives up after 50 waits of 200 ms, ten seconds; a tile still missing then shows in the
    // lookup below.
    for (int i = 0; i < 50 && map->isLoading(); ++i)
        a.pass(200ms);
    map->openTilePanel(WorldController::getIndexByPoint(place)); // its ring asks the server
    a.pass(1s);
    // The ring was opened only for its request, and would otherwise stand on the map behind the
    // panel.
    map->onCloseTilePopup();
    WorldCityInfo* found = WorldController::getInstance()->findTile(WorldController::getIndexByPoint(place));
    // A reference can't be null, so a missing tile ends the page by an exception. An ASSERT would
    // not do, as it works only in functions that return void.
    if (!found)
        throw std::runtime_error("the tile is not loaded");
    return *found;
}

int indexOf(const Point& place)
{
    return static_cast<int>(WorldController::getIndexByPoint(place));
}

/** With that section open. */
AllianceSignView* openDay(Album& a, int section)
{
    // The wait lets the section fill before a caller presses or taps something in the returned
    // view.
    auto* view = a.openPanel<AllianceSignView>(section);
    a.pass(1s);
    return view;
}

// Unfolds one kind of territory by a tap on its header. The kind is the header's position among
// the cells found, counted from 0: the pages use 0 for fortresses up to 4 for banners.
void openTerritory(Album& a, size_t kind)
{
    // The choice lives in GlobalData and not in the view, so one made on an earlier page is
    // dropped first.
    GlobalData::shared()->selectedTerritoryCell = -1;
    auto* view = a.openPanel<AllianceTerritoryView>(5u, false);
    a.pass(1s);
    const auto headers = findDownwards<AllianceTerritoryInfoCell>(view);
    // For kind 4 there must be at least five headers, or the access below would run past the end.
    ASSERT_GT(headers.size(), kind);
    a.tap(headers[kind], "m_myTouchNode");
}

/** As the leader, who may change everything. */
void openEditor(Album& a, int kind)
{
    AllianceInfo::own().rank = 5;
    a.openPanel<UpdateAllianceInfoView>(kind);
}

// Touches the first cell of type Row under the view. The place is in the row's own coordinates, so
// {200, 60} is 200 right and 60 up from its origin wherever the list puts the row, and
// convertToWorldSpace turns it into the point to touch.
template <class Row>
void tapFirst(Album& a, Node* view, const Point& place)
{
    a.pass(1s);
    const auto rows = findDownwards<Row>(view);
    ASSERT_FALSE(rows.empty());
    a.touch(rows[0]->convertToWorldSpace(place));
    a.pass(1s);
}

/** Beside the place that leads to the map. */
void openRally(Album& a)
{
    auto* view = a.openPanel<AllianceWarView>(0);
    a.pass(1s);
    const auto rows = findDownwards<AllianceWarCell>(view);
    ASSERT_FALSE(rows.empty());
    a.touch(a.node(rows[0], "m_clickNode")->convertToWorldSpace({170, 120}));
    a.pass(1s);
}

// Begin step of the joining pages. It does nothing when the player has no alliance, so running it
// again does no harm.
void leaveAlliance(Album& a)
{
    if (!GlobalData::shared()->playerInfo.isInAlliance())
        return;
    (new LeaveAllianceCommand("", 0, "", "", nullptr))->sendAndRelease();
    a.pass(1s);
    // Panels still open were built for a member, so they go once the second for the answer is
    // over.
    PopupViewController::getInstance()->removeAllPopupView();
}

const Album::Pages pages = {
    {"AllianceShopView", [](Album& a) { a.openPanel<AllianceShopView>(0, 1); }},
    {"AllianceShopView store",
     [](Album& a)
     {
         auto* view = a.openPanel<AllianceShopView>(0, 1);
         a.pass(1s);
         a.press(view, "onClickStoreBtn");
     }},
    {"AllianceSignView", [](Album& a) { openDay(a, 0); }},
    {"AllianceSignView leader",
     [](Album& a)
     {
         // The player becomes leader by his uid alone; this must be done before openDay builds the
         // view.
         AllianceInfo::own().leaderUid = GlobalData::shared()->playerInfo.uid;
         openDay(a, 0);
     }},
    {"AllianceSignView contribution", [](Album& a) { openDay(a, 1); }},
    {"AllianceSignView personal", [](Album& a) { openDay(a, 2); }},
    {"AllianceSignView tax", [](Album& a) { openDay(a, 3); }},
    {"AllianceSignDetailed", [](Album& a) { a.press(openDay(a, 0), "onCliclTitleBtn"); }},
    {"RwdShowView", [](Album& a) { a.tap(openDay(a, 0), "m_giftIconBtn1"); }},
    {"AllianceTerritoryView fortresses", [](Album& a) { openTerritory(a, 0); }},
    {"AllianceTerritoryView mines", [](Album& a) { openTerritory(a, 1); }},
    {"AllianceTerritoryView turrets", [](Album& a) { openTerritory(a, 2); }},
    {"AllianceTerritoryView warehouse", [](Album& a) { openTerritory(a, 3); }},
    {"AllianceTerritoryView banners", [](Album& a) { openTerritory(a, 4); }},
    {"TerritoryUnlockTipsView",
     [](Album& a) { a.open<TerritoryUnlockTipsView>(AllianceTerritoryInfo::getFortressName(3), 3); }},
    {"TerritoryFunctionView", [](Album& a) { a.openPanel<TerritoryFunctionView>(3); }},
    {"TerritoryBannerChoseView", [](Album& a) { a.openPanel<TerritoryBannerChoseView>(5u); }},
    {"AllianceWarView", [](Album& a) { a.openPanel<AllianceWarView>(0); }},
    {"AllianceWarDetailView", openRally},
    {"AllianceWarResultView", [](Album& a) { a.openPanel<AllianceWarResultView>(); }},
    {"AllianceZonePopView", [](Album& a) { a.openPanel<AllianceZonePopView>(); }},
    {"CheckAllianceInfoView", [](Album& a) { a.openPanel<CheckAllianceInfoView>(&AllianceInfo::own()); }},
    {"PlayerRankListView power", [](Album& a) { a.openPanel<PlayerRankListView>(1); }},
    {"PlayerRankListView kills", [](Album& a) { a.openPanel<PlayerRankListView>(2); }},
    {"PlayerRankListView castle", [](Album& a) { a.openPanel<PlayerRankListView>(3); }},
    {"PlayerRankListView level", [](Album& a) { a.openPanel<PlayerRankListView>(4); }},
    {"PlayerRankListView dragon", [](Album& a) { a.openPanel<PlayerRankListView>(5); }},
    {"UpdateAllianceInfoView introduction", [](Album& a) { openEditor(a, 0); }},
    {"UpdateAllianceInfoView recruitment", [](Album& a) { openEditor(a, 1); }},
    {"UpdateAllianceInfoView name", [](Album& a) { openEditor(a, 2); }},
    {"UpdateAllianceInfoView tag", [](Album& a) { openEditor(a, 3); }},
    {"UpdateAllianceInfoView language", [](Album& a) { openEditor(a, 4); }},
    {"UpdateAllianceInfoView ranks", [](Album& a) { openEditor(a, 5); }},
    {"YuanJunDetailView",
     [](Album& a)
     {
         GlobalData::shared()->buildingMap[Album::building(402)].para3 = 20000; // places in the embassy
         a.openPanel<YuanJunDetailView>();
         a.pass(1s);
     }},
    {"YuanJunDetailView unfolded",
     [](Album& a)
     {
         // Set here again, so that this page doesn't lean on the one above having run.
         GlobalData::shared()->buildingMap[Album::building(402)].para3 = 20000;
         auto* troops = a.openPanel<YuanJunDetailView>();
         a.pass(1s);
         a.tap(findIn<YuanJunDetailCell>(troops), "m_clickNode");
     }},
    {"YuanJunTipView", [](Album& a) { a.open<YuanJunTipView>(indexOf(allyCity)); }},

    {"TerritoryInfoDetailView", [](Album& a) { a.openPanel<TerritoryInfoDetailView>(tile(a, fortress)); },
     SceneController::sceneWorld},
    {"TerritoryInfoDetailView banner",
     [](Album& a) { a.openPanel<TerritoryInfoDetailView>(tile(a, banner)); }, SceneController::sceneWorld},
    {"TerritoryInformationView", [](Album& a) { a.openPanel<TerritoryInformationView>(tile(a, turret)); },
     SceneController::sceneWorld},
    {"TerritoryTowerTipsView", [](Album& a) { a.open<TerritoryTowerTipsView>(tile(a, turret), true); },
     SceneController::sceneWorld},
    {"TerritoryResourceDetailView", [](Album& a) { a.openPanel<TerritoryResourceDetailView>(tile(a, mine)); },
     SceneController::sceneWorld},
    {"TerritoryResourceInfoView", [](Album& a) { a.open<TerritoryResourceInfoView>(tile(a, mine)); },
     SceneController::sceneWorld},
    {"TerritoryWarehouseDetailView",
     [](Album& a) { a.openPanel<TerritoryWarehouseDetailView>(tile(a, warehouse)); },
     SceneController::sceneWorld},
    {"TerritoryWarehouseView store",
     [](Album& a)
     {
         // Only the visit matters here: it loads the tile's details, while the panel is given just
         // the index.
         tile(a, warehouse);
         a.openPanel<TerritoryWarehouseView>(indexOf(warehouse), true);
     },
     SceneController::sceneWorld},
    {"TerritoryWarehouseView retrieve",
     [](Album& a)
     {
         tile(a, warehouse);
         a.openPanel<TerritoryWarehouseView>(indexOf(warehouse), false);
     },
     SceneController::sceneWorld},
};

// Objects at this level are initialised from top to bottom, so the list must stand above the
// chapter that takes it.
const Album::Chapter chapter("territory", pages);

/** What somebody sees who has left his alliance. */
const Album::Pages pagesAlone = {
    {"JoinAllianceView", [](Album& a) { a.openPanel<JoinAllianceView>(11); }},
    {"CheckAllianceInfoView offer",
     [](Album& a) {
         // The panel is opened as an argument, thus before tapFirst starts waiting for its rows.
         tapFirst<JoinAlliaceCell>(a, a.openPanel<JoinAllianceView>(11), {200, 60});
     }},
    {"CreateAllianceView", [](Album& a) { a.open<CreateAllianceView>(11); }},
    {"QJAllianceShakeLayer",
     [](Album& a)
     {
         a.openPanel<JoinAllianceView>(11);
         a.pass(1s);
         // Two shakes a second apart, each posted as a notification, so no device has to be moved.
         for (int shake = 0; shake < 2; ++shake)
         {
             post(ShakeController::userShake);
             a.pass(1s);
         }
     }},
    {"AllianceWarView alone", [](Album& a) { a.openPanel<AllianceWarView>(0); }},
    {"JoinRecAllianceTipView",
     [](Album& a)
     {
         GlobalData::shared()->testSwitches["guide_4"] = 1;
         AllianceManager::getInstance()->showRecAlliance();
         a.pass(1s);
         AllianceManager::getInstance()->showRecAlliance();
         a.pass(3s);
     }},
};

// A chapter apart from the one above, because its begin step takes the player out of the alliance
// that those pages need.
const Album::Chapter alone("joining", pagesAlone, {.begin = leaveAlliance});
} // namespace
