/*
 * Opens the ring of buttons around alliance buildings on the world map and checks its title, its
 * buttons and the screens they lead to. The fixture turns a building and a state into a tile,
 * moves the map there and opens the ring. The tests then change what the ring depends on, namely
 * the marches on a tile, the player's alliance, the tile data or the server's replies, and read
 * the ring again. Several tests hold back the reply to world.get.detail, because the ring is
 * already usable before that reply comes.
 */
#include "Ext/Everyday.h"
#include "kit/ServerData.h"
#include "rings/Rings.h"

#include "Ext/GUI/CCFlagWaveSprite.h"
#include "controller/EnemyInfoController.h"
#include "scene/world/AddFavorite.h"
#include "view/popup/alliance/TerritoryFunctionView.h"
#include "view/popup/alliance/TerritoryInfoDetailView.h"
#include "view/popup/alliance/TerritoryInformationView.h"
#include "view/popup/alliance/TerritoryResourceDetailView.h"
#include "view/popup/alliance/TerritoryTowerTipsView.h"
#include "view/popup/alliance/TerritoryWarehouseDetailView.h"
#include "view/popup/alliance/TerritoryWarehouseView.h"
#include "view/popup/army/BattleView.h"

namespace
{
/** On the show ground, where the own alliance has each kind of building in every state. */
class TerritoryRings : public Rings
{
protected:
    // The state is encoded in the x coordinate, ten tiles apart: state 3 gives the fortress at
    // (482, 532), and its banner follows at (483, 535). The other kinds are offsets from the
    // fortress, so moving it moves the whole group.
    static Point fortressIn(int state) { return {452.f + 10.f * static_cast<float>(state), 532}; }
    static Point bannerIn(int state) { return fortressIn(state) + Point(1, 3); }
    static Point turretIn(int state) { return fortressIn(state) + Point(3, 1); }
    static Point warehouseIn(int state) { return fortressIn(state) + Point(-2, 3); }
    static Point mineIn(int state) { return fortressIn(state) + Point(3, -2); }

    void open(const Point& place)
    {
        // The map is moved first, so that the tile is in view when the ring is opened on it.
        lookAt(place);
        openRing(place);
    }
    std::string title() { return text(ring(), "m_title"); }
    template <class View>
    static bool isOpen()
    {
        // The cast gives null for a popup of another type and also when nothing is open, so both
        // count as not open.
        return dynamic_cast<View*>(top());
    }
};

/** Takes one of an alliance's buildings from the map, as the server's push does. */
void destroy(Server& server, const std::string& kind, unsigned index)
{
    // The kind brings its own leading dot: ".flag" makes push.territory.flag.cancel, and an empty
    // kind makes push.territory.cancel.
    server.pushes("push.territory" + kind + ".cancel", json(R"({"pointId": ?, "range": 9})", index));
}
} // namespace

TEST_F(TerritoryRings, AFinishedBannerWavesItsFlag)
{
    // Counts the flags within 150 of the place on the screen. The map has to move before the
    // lambda captures the middle, since the screen position of a tile depends on where the map
    // stands.
    const auto flagsOver = [this](const Point& place)
    {
        lookAt(place);
        return std::ranges::count_if(findAll<CCFlagWaveSprite>(WorldMapView::instance()),
                                     [middle = onScreen(place)](const Sprite* flag)
                                     { return flag->convertToWorldSpace({}).distance(middle) < 150; });
    };
    EXPECT_EQ(flagsOver(bannerIn(2)), 1);
    picture("banner");
    EXPECT_EQ(flagsOver(bannerIn(1)), 0);
}

// Compares the complete button string for chosen states, first without and then with an own march
// on the tile. A button that is added, dropped or moved therefore fails the case.
TEST_F(TerritoryRings, EachStateOffersWhatItNeeds)
{
    const struct
    {
        Point place;
        const char* buttons;
        const char* withOwnMarch;
    } cases[] = {
        {fortressIn(0), "1:11 2:31 3:23", "2:11 3:6 4:23 5:31"},
        {fortressIn(1), "1:11 2:31 3:23", "1:11 2:31 3:23"},
        {fortressIn(2), "1:31 2:11 3:24", "2:11 3:6 4:24 5:31"},
        {fortressIn(3), "1:31 2:11 3:24", "1:31 2:11 3:24"},
        {fortressIn(4), "1:11 2:31 3:25", "1:11 2:31 3:25"},
        {fortressIn(5), "1:31 2:11 3:25", "2:11 3:6 4:25 5:31"},
        {fortressIn(6), "2:11 3:4 5:31", "2:11 3:4 5:31"},
        {bannerIn(0), "2:11 3:23", "1:23 2:11 3:6"},
        {bannerIn(4), "2:11 3:25", "2:11 3:25"},
        {bannerIn(6), "2:11 3:4", "2:11 3:4"},
        {turretIn(0), "2:11 3:23", "1:23 2:11 3:6"},
        {turretIn(1), "2:11 3:23", "2:11 3:23"},
        {turretIn(3), "1:11", "1:11"},
        {warehouseIn(3), "1:11 2:30 3:29", "1:11 2:30 3:29"},
        {mineIn(1), "2:11 3:23", "2:11 3:23"},
        {mineIn(3), "2:11 3:27", "2:11 3:27"},
        {mineIn(6), "2:11 3:27", "2:11 3:6"},
    };
    for (const auto& each : cases)
    {
        SCOPED_TRACE(std::to_string(each.place.x) + " " + std::to_string(each.place.y));
        // The case before left its march in this map, so it is emptied before the ring without a
        // march is opened.
        world->selfMarchByTile.clear();
        open(each.place);
        EXPECT_EQ(buttons(), each.buttons);
        picture("TerritoryRing-" + std::to_string(at(each.place)));
        world->selfMarchByTile[at(each.place)] = "m1";
        // The ring is opened anew so that it is built with the march in place.
        open(each.place);
        EXPECT_EQ(buttons(), each.withOwnMarch);
    }

    // Strangers attack what an alliance has conquered elsewhere, and read what the rest is for.
    world->selfMarchByTile.clear();
    player().setAllianceId("a9");
    for (const auto& [place, expected] :
         {std::pair(fortressIn(3), "2:11 3:4 5:3"), std::pair(bannerIn(6), "2:11 3:4 5:3"),
          std::pair(turretIn(1), "1:31"), std::pair(mineIn(3), "1:31"), std::pair(warehouseIn(3), "1:31")})
    {
        open(place);
        EXPECT_EQ(buttons(), expected) << place.x;
    }
    // Now the area under the conquered banner belongs to the player's new alliance, which leaves a
    // single button where a stranger had three.
    tile(bannerIn(6)).allianceAreaOwnerInfo.allianceId = "a9";
    map()->onCloseTilePopup();
    // Without a reply, nothing from the server can replace the owner that was just written into
    // the tile.
    server.loses("world.get.detail");
    map()->openTilePanel(at(bannerIn(6)));
    EXPECT_EQ(buttons(), "1:11");
}

TEST_F(TerritoryRings, EachButtonOpensItsScreen)
{
    const struct
    {
        Point place;
        TileButtonState button;
        // A plain function pointer, which works because the fixture's isOpen is static.
        bool (*isOpen)();
        const char* alliance = "a1"; // the player's
    } cases[] = {
        {fortressIn(3), TileButtonDetails, isOpen<TerritoryInfoDetailView>},
        {fortressIn(3), TileButtonPurpose, isOpen<TerritoryFunctionView>},
        {bannerIn(2), TileButtonDetails, isOpen<TerritoryInfoDetailView>},
        {turretIn(1), TileButtonDetails, isOpen<TerritoryInfoDetailView>},
        {turretIn(3), TileButtonDetails, isOpen<TerritoryInformationView>},
        {warehouseIn(1), TileButtonDetails, isOpen<TerritoryInfoDetailView>},
        {warehouseIn(3), TileButtonDetails, isOpen<TerritoryWarehouseDetailView>},
        {warehouseIn(3), TileButtonStore, isOpen<TerritoryWarehouseView>},
        {mineIn(3), TileButtonDetails, isOpen<TerritoryResourceDetailView>},
        {mineIn(3), TileButtonPurpose, isOpen<TerritoryTowerTipsView>, "a9"},
        {turretIn(3), TileButtonPurpose, isOpen<TerritoryTowerTipsView>, "a9"},
        {fortressIn(3), TileButtonDetails, isOpen<TerritoryInfoDetailView>, "a9"},
    };
    for (const auto& each : cases)
    {
        SCOPED_TRACE(std::to_string(each.place.x) + " " + std::to_string(each.button) + each.alliance);
        player().setAllianceId(each.alliance);
        open(each.place);
        choose(each.button);
        EXPECT_TRUE(each.isOpen());
        EXPECT_FALSE(ring());
        closeAll();
    }
    // The last three cases leave the player in a9, so the alliance of the first case, a1, is put
    // back.
    player().setAllianceId(cases[0].alliance);
}

TEST_F(TerritoryRings, TheTitleCountsTheDefenceOnceTheServerHasToldIt)
{
    server.holds("world.get.detail");
    // The tap goes to (451, 531), beside the fortress's own tile at (452, 532). The request
    // checked below must still name the latter.
    open(fortressIn(0) - Point(1, 1));
    const std::string before = title();
    pass(1s);
    EXPECT_EQ(title(), before);
    EXPECT_EQ(server.sent("world.get.detail").back()["point"], std::to_string(at(fortressIn(0))));
    server.releases("world.get.detail");
    pass(500ms);
    // Both are references into the map's data, so what is written through them reaches the ring
    // that is already open.
    WorldCityInfo& fortress = tile(fortressIn(0));
    AllianceAreaInfo& state = fortress.allianceAreaInfo;
    EXPECT_NEAR(state.buildingSpeed, 10000 / 120., 1);

    const double now = serverTime();
    const struct
    {
        // With a speed of 10 and a maximum of 1000, building since ten seconds gives 100 + 10 * 10
        // = 200. A start in the future adds nothing, and 9999 seconds stop at the maximum. A
        // garrisoned fortress shows the maximum whatever its current defence, a damaged one shows
        // the current value, and a depleting one stops at 0.
        AAreaState state;
        double start;
        int defence;
        const char* title;
    } cases[] = {
        {AAreaState::building, now - 10, 100, "200"},     {AAreaState::building, now + 60, 100, "100"},
        {AAreaState::building, now - 9999, 100, "1,000"}, {AAreaState::garrisoned, now - 10, 100, "1,000"},
        {AAreaState::damaged, now - 10, 100, "100"},      {AAreaState::depleting, now - 9999, 100, "0"}};
    state.maxDefence = 1000;
    state.buildingSpeed = 10;
    for (const auto& each : cases)
    {
        state.state = each.state;
        state.startTime = each.start;
        state.currentDefence = each.defence;
        // One frame is enough for the title to be worked out again; no reply or push is involved.
        frame();
        EXPECT_EQ(title(), each.title) << static_cast<int>(each.state);
    }

    // The buttons wait for the push.
    EXPECT_EQ(buttons(), "1:11 2:31 3:23");
    // The state written above has changed the title alone. With stat 6 the ring takes the buttons
    // that fortressIn(6) has in the table of states.
    server.pushes("push.territory.update", json(R"({"pointId": ?, "stat": 6})", at(fortressIn(0))));
    pass(100ms);
    EXPECT_EQ(buttons(), "2:11 3:4 5:31");

    open(mineIn(3));
    pass(300ms);
    EXPECT_EQ(title(), "2,000,000");
    tap(ring(), "m_addBtn");
    // The name is confirmed untouched, so the favourite takes the title of the ring as its preset.
    tap(panel<AddFavorite>(), "m_btnOk");
    ASSERT_EQ(world->favoriteInfo.size(), 1u);
    EXPECT_EQ(world->favoriteInfo.begin()->second.name, "2,000,000");
}

TEST_F(TerritoryRings, TroopsGoThereAndAreCalledHome)
{
    // While the details are held back, the choice closes the ring but opens no battle screen.
    server.holds("world.get.detail");
    open(fortressIn(1));
    choose(TileButtonGarrison);
    EXPECT_EQ(popups(), 0) << "how many are there is not known yet";
    EXPECT_FALSE(ring());
    server.releases("world.get.detail");

    open(fortressIn(1));
    pass(300ms);
    choose(TileButtonGarrison);
    EXPECT_TRUE(top<BattleView>());
    EXPECT_FALSE(ring());
    closeAll();

    // A march that is known without its uuid cannot be called home.
    server.holds("world.march.retreat");
    const Point fortress = fortressIn(2);
    // An empty uuid makes the tile count as having an own march, so recall is offered, yet there
    // is nothing to send. The ring stays open and no request goes out.
    station("", fortress, WorldCityType::fortress);
    open(fortress);
    choose(TileButtonRecall);
    EXPECT_TRUE(ring());
    EXPECT_TRUE(server.sent("world.march.retreat").empty());

    // The ring is still the one from before; with a uuid the same button now works.
    station("m1", fortress, WorldCityType::fortress);
    auto& enemies = EnemyInfoController::getInstance()->m_enemyInfos;
    enemies.clear();
    for (const char* uuid : {"foe", "m1"})
    {
        enemies.emplace_back().uuid = uuid;
        enemies.back().type = EnemyInfo::attack;
    }
    choose(TileButtonRecall);
    ASSERT_EQ(server.sent("world.march.retreat").size(), 1u);
    EXPECT_EQ(server.sent("world.march.retreat")[0]["uuid"], "m1");
    // The entry goes from the list although the retreat's reply is still held back.
    EXPECT_EQ(enemies.size(), 1u);
    EXPECT_FALSE(ring());
}

TEST_F(TerritoryRings, AFullGarrisonAndASmallCastleAreTold)
{
    // Five of five places are taken, so choosing garrison gives a hint instead of a popup.
    server.replies("world.get.detail",
                   json(R"({"point": ?, "maxSoldier": 5, "alreadySoldier": 5})", at(fortressIn(0))));
    open(fortressIn(0));
    pass(300ms);
    // Drops the hints collected so far, so that the next call returns just what the choice causes.
    takeHints();
    choose(TileButtonGarrison);
    EXPECT_EQ(takeHints(), localText("115403"));
    EXPECT_EQ(popups(), 0);
}

TEST_F(TerritoryRings, ABuildingThatIsDestroyedUnderItsRingDoesNoHarm)
{
    const struct
    {
        Point place;
        const char* kind;
        TileButtonState button;
    } cases[] = {{fortressIn(0), "", TileButtonGarrison},
                 {fortressIn(2), "", TileButtonDetails},
                 {fortressIn(6), "", TileButtonAttack},
                 {bannerIn(6), ".flag", TileButtonDetails},
                 {turretIn(3), ".turret", TileButtonDetails},
                 {warehouseIn(3), ".warehouse", TileButtonStore},
                 {mineIn(3), ".resource", TileButtonGatherTogether}};
    for (const auto& each : cases)
    {
        SCOPED_TRACE(std::to_string(each.place.x) + each.kind);
        open(each.place);
        pass(300ms);
        ASSERT_TRUE(ring());
        // The push comes while the ring is open. The button chosen afterwards belongs to a
        // building that no longer exists, and must neither open a popup nor leave the ring behind.
        destroy(server, each.kind, at(each.place));
        pass(300ms);
        choose(each.button);
        EXPECT_EQ(popups(), 0);
        EXPECT_FALSE(ring());
    }

    // The tiles go while the details are on their way.
    server.holds("world.get.detail");
    open(fortressIn(4));
    ASSERT_TRUE(ring());
    // The reply will find no tile to fill in. The ring falls back to a single button, and choosing
    // details opens nothing.
    world->cityInfo.clear();
    server.releases("world.get.detail");
    pass(500ms);
    EXPECT_EQ(buttons(), "1:11");
    choose(TileButtonDetails);
    EXPECT_EQ(popups(), 0);
}
