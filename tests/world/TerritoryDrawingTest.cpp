/*
 * Checks how alliance buildings and their ground are drawn, stored in tiles and cleared away.
 * Tests either look at the local server's territory, lay out an area by hand with showArea, or
 * push single changes for the building at one site. Nodes are found by the index of their tile,
 * which serves as their tag, and the tile data is compared with them. A pushed building first
 * appears as a moving model and only later as its lasting picture, so the timing of the checks
 * matters.
 */
#include "world/DrawnTiles.h"

#include "kit/Listener.h"
#include "kit/ServerData.h"

#include "Net/command/AllianceAdminCommands.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/particle/ParticleSystem.h"
#include "scene/world/AAreaBuildCCB.h"

namespace
{
class TerritoryDrawing : public DrawnTiles
{
protected:
    static constexpr Point site = {421, 511};

    void SetUp() override
    {
        DrawnTiles::SetUp();
        me().setAllianceId("a1");
        GlobalData::shared()->territoryTowerOn = GlobalData::shared()->territoryBannerOn = 1;
        world->towerRange = 5;
    }
    /** About `site`. */
    void push(const std::string& what, const std::string& more = "")
    {
        // The tile's index serves as both the building's id and its point, so create, update and
        // cancel all address the same building.
        const unsigned index = at(site);
        server.pushes("push.territory." + what,
                      json(R"({"aaid": "a1", "tid": ?, "pointId": ?, ...})", index, index, more));
        frame();
    }
    // There only while the building drops or rises; the standing building is not found here.
    static Node* model() { return map()->m_objectLayer->getChildByTag(at(site)); }
};
} // namespace

TEST_F(TerritoryDrawing, AnAlliancesGroundHasItsBuildingsNamedAndOnlyTheOwnHasItsLight)
{
    lookAt(ownFortress);
    pass(3s);
    picture("territory");
    EXPECT_EQ(textsOn(ownFortress), (Texts{"(OAK)Fortress 1(No garrison)", "OAK"}));
    EXPECT_TRUE(shows(ownFortress, "1312.png") && shows(ownFortress, "Tree.png"));
    EXPECT_EQ(textsOn({429, 522}), Texts{"(OAK)Alliance Farm(Idle)"});
    EXPECT_EQ(textsOn({435, 518}), Texts{"(OAK)Alliance Warehouse(Open)"});
    EXPECT_EQ(textsOn({434, 523}), Texts{"(OAK)Turret 1(On guard)"});
    EXPECT_TRUE(shows({429, 517}, "allianceTower.png"));
    const auto lightsOf = [](const Point& fortress)
    {
        // The lights hang on a node whose type is exactly Node, so subclasses such as sprites are
        // passed over. A fortress without such a node counts as having no lights.
        const auto nodes = nodesOn<Node>(fortress);
        const auto outline =
            std::ranges::find_if(nodes, [](Node* node) { return typeid(*node) == typeid(Node); });
        return outline == nodes.end() ? 0 : (*outline)->getChildrenCount();
    };
    EXPECT_GT(lightsOf(ownFortress), 0);
    // The ground reaches five tiles from the fortress: an offset of (5, 5) is still inside, (6, 5)
    // is not.
    const WorldCityInfo& corner = tile(ownFortress + Point(5, 5));
    EXPECT_TRUE(corner.inTerritory && corner.inOwnTerritory && corner.inActiveTerritory);
    EXPECT_FALSE(tile(ownFortress + Point(6, 5)).inTerritory);

    // A zone that changes hands under a building leaves its picture alone.
    map()->onRefreshHoldZone(at(ownFortress));
    EXPECT_TRUE(shows(ownFortress, "1312.png"));

    // A tower's range shows at any zoom.
    map()->m_map->setScale(0.8f);
    lookAt({434, 523});
    map()->onShowTowerRange(true);
    const Node* range = map()->m_towerRangeLayer->getChildByTag(at({434, 523}));
    ASSERT_TRUE(range);
    EXPECT_TRUE(range->isVisible());
    EXPECT_EQ(range->getChildrenCount(), 20);
    picture("range");

    lookAt(enemyFortress);
    EXPECT_EQ(lightsOf(enemyFortress), 0);
    EXPECT_TRUE(tile(enemyFortress).inTerritory && !tile(enemyFortress).inOwnTerritory);
}

TEST_F(TerritoryDrawing, WhoLeavesHisAllianceLeavesItsGround)
{
    lookAt(ownFortress);
    const Point beside = ownFortress + Point(3, 3);
    ASSERT_TRUE(tile(beside).inOwnTerritory);
    // Exactly one new request may follow, so the count is taken before the membership ends.
    const size_t areas = server.sent("world.get").size();
    AllianceExitCommand::endMembership(); // as when he is thrown out
    pass(100ms);
    EXPECT_EQ(server.sent("world.get").size(), areas + 1) << "for the tags of the cities";
    // The ground still belongs to the alliance; it has only stopped being the player's own.
    EXPECT_TRUE(tile(beside).inTerritory && !tile(beside).inOwnTerritory);
}

TEST_F(TerritoryDrawing, WhatBecomesAnEnemysStrongholdIsSaidToHaveItsGarrison)
{
    lookAt(ownFortress);
    (new LeaveAllianceCommand("", 2, "", "", nullptr))->sendAndRelease();
    pass(1s);
    awaitArea();
    // To a member the same fortress said "No garrison". Now that it belongs to others, the real
    // state is hidden behind "Garrisoned".
    EXPECT_EQ(textsOn(ownFortress), (Texts{"(OAK)Fortress 1(Garrisoned)", "OAK"}));
}

TEST_F(TerritoryDrawing, ABuildingDropsOntoItsTilesAndRisesFromThemAgain)
{
    // The first column completes the name of the push and is empty for a fortress. The last is how
    // long the model takes to leave after a cancellation.
    const struct
    {
        std::string push;
        const char* picture;
        const char* name;
        int finishedState;
        const char* finished;
        bool isLarge;
        std::chrono::milliseconds leaving;
    } cases[] = {
        {"resource.", "1318.png", "Alliance Iron Mine(Unfinished)", 4, "(Idle)", true, 2000ms},
        {"warehouse.", "1314.png", "Alliance Warehouse(Unfinished)", 3, "(Open)", true, 2000ms},
        {"turret.", "allianceTowerBad.png", "Turret 3(Unfinished)", 3, "(On guard)", false, 3750ms},
        {"flag.", "allianceTowerBad.png", "Alliance Banner(Unfinished)", 3, "(No garrison)", false, 3750ms},
        {"", "1311.png", "Fortress 0(Unfinished)", 3, "(No garrison)", true, 2000ms}};
    showArea("");
    server.holds("world.get");
    for (const auto& building : cases)
    {
        SCOPED_TRACE(building.name);
        // Counted anew for each building, because of all these only the fortress makes the map ask
        // for its area again.
        const size_t requests = server.sent("world.get").size();
        push(building.push + "create", R"("type": 2, "ttcount": 3)");
        // A large building also occupies the tiles beside its own, which point to it as their
        // parent; a small one leaves them at -1.
        EXPECT_EQ(tile(site - Point(1, 1)).parentCityIndex,
                  building.isLarge ? static_cast<int>(at(site)) : -1);
        // The drop ends between 4.3 and 4.7 seconds. Until then the model stands for the building
        // and there is no name; afterwards picture and name replace it.
        pass(4300ms);
        EXPECT_TRUE(model() && !map()->m_changingTiles.empty() && textsOn(site).empty());
        pass(400ms);
        EXPECT_TRUE(!model() && map()->m_changingTiles.empty());
        EXPECT_TRUE(shows(site, building.picture));
        EXPECT_EQ(textsOn(site), Texts{building.name});
        EXPECT_EQ(server.sent("world.get").size() > requests, building.push.empty());

        push(building.push + "update", json(R"("stat": ?)", building.finishedState));
        EXPECT_THAT(textsOn(site), testing::Contains(testing::EndsWith(building.finished)));

        push(building.push + "cancel");
        // The tile is free at once, while the model is still rising.
        EXPECT_TRUE(nodesOn<Node>(site).empty());
        EXPECT_EQ(tile(site).cityType, WorldCityType::empty);
        EXPECT_EQ(tile(site - Point(1, 1)).parentCityIndex, -1);
        // Checked 200 ms before and after the end: for 3750 ms the model is there at 3550 and gone
        // at 3950.
        pass(building.leaving - 200ms);
        EXPECT_TRUE(model());
        pass(400ms);
        EXPECT_TRUE(!model() && map()->m_changingTiles.empty());
        EXPECT_FALSE(map()->m_towerRangeLayer->getChildByTag(at(site)));
    }

    // Tiles off the map and ranges beyond it do no harm.
    server.pushes("push.territory.cancel", R"({"pointId": -5, "range": 2000000000})");
    server.pushes("push.territory.turret.cancel", R"({"pointId": 9999999})");
    frame();
    EXPECT_TRUE(map()->m_changingTiles.empty());
}

TEST_F(TerritoryDrawing, AFortressLooksAsItsStateIsAndItsGroundGoesWithIt)
{
    // Ends in an open key, to which each tile adds its own direction as the value.
    const std::string ground = R"("t": 0, "tid": 1, "taid": "a1", "tdirection": )";
    showArea(thing(site, R"("t": 14, "tstat": 0, "trange": 4, "tid": 1, "taid": "a1", "tnickname": "Hold")") +
             "," + thing(site + Point(1, -2), ground + R"("1_ltr")") + "," +
             thing(site + Point(0, -2), ground + R"("0_tr")"));
    // The direction is stored under another spelling than the one received.
    EXPECT_EQ(tile(site + Point(1, -2)).territoryDirection, "1_ztr");
    EXPECT_EQ(tile(site + Point(0, -2)).territoryDirection, "0_ty");
    // In state 0 the ground is the alliance's own but not active. A range of 4 is even and so not
    // centred: it takes in two tiles back but not two forward.
    EXPECT_TRUE(tile(site - Point(2, 2)).inOwnTerritory && !tile(site - Point(2, 2)).inActiveTerritory);
    EXPECT_FALSE(tile(site + Point(2, 0)).inTerritory);

    // Its dust comes and goes.
    const auto dust = nodesOn<ParticleSystem>(site);
    ASSERT_EQ(dust.size(), 3u);
    pass(1s);
    picture("building");
    pass(1500ms);
    // The dust has stopped after 2.5 seconds and blows again after 4.5. The same node is asked
    // both times, so it is switched and not replaced.
    EXPECT_FALSE(dust[0]->isActive());
    pass(2s);
    EXPECT_TRUE(dust[0]->isActive());

    // All states are pushed to one fortress in turn, so the last row also shows that the repair
    // works are removed and the flags come back.
    const struct
    {
        int state;
        const char* name;
        const char* picture;
        size_t works;
        int flags;
    } cases[] = {{2, "Hold(Garrisoned)", "1312.png", 0, 3},
                 {5, "Hold(Repairing)", "1313.png", 1, 0},
                 {9, "Hold", "1312.png", 0, 3}};
    for (const auto& look : cases)
    {
        push("update", json(R"("stat": ?)", look.state));
        EXPECT_EQ(textsOn(site), Texts{look.name});
        EXPECT_TRUE(shows(site, look.picture));
        EXPECT_EQ(nodesOn<AAreaBuildCCB>(site).size(), look.works);
        EXPECT_EQ(map()->m_flagLayer->getChildrenCount(), look.flags);
    }

    const int named = at(site + Point(1, -2));
    const Node* label = map()->m_territoryNameLayer->getChildByTag(named);
    ASSERT_TRUE(label && map()->m_territoryBorderLayer->getChildByTag(named));
    for (const bool show : {true, false})
    {
        map()->onShowAAreaLb(show);
        EXPECT_EQ(label->isVisible(), show);
    }
    // The range tells how much ground to clear. Border and name are looked up afresh afterwards,
    // since the label held above may be gone.
    push("cancel", R"("range": 4)");
    EXPECT_FALSE(tile(site - Point(2, 2)).inTerritory);
    EXPECT_FALSE(map()->m_territoryBorderLayer->getChildByTag(named));
    EXPECT_FALSE(map()->m_territoryNameLayer->getChildByTag(named));
}

TEST_F(TerritoryDrawing, TowersKeepOthersAwayAndCoverTheTilesRoundThem)
{
    // Four tiles apart, with each covering two tiles around it, the towers overlap exactly at the
    // tile between them.
    const Point second = site + Point(4, 0);
    const std::string tower = R"("t": 20, "ttstat": 3, "taid": "a1")";
    showArea(thing(site, tower) + "," + thing(second, tower));
    map()->createCity(tile(site));
    // The zone that keeps others away reaches four tiles at a towerRange of 5, while the covered
    // tiles end after two.
    EXPECT_EQ(tile(site - Point(4, 4)).towerZoneAllianceId, "a1");
    EXPECT_FALSE(tile(site - Point(5, 0)).inTowerZone);
    EXPECT_FALSE(tile(site - Point(3, 0)).isTowerCovered);
    const auto towersOver = [](const Point& place)
    { return std::pair(tile(place).coveringTowers[0], tile(place).coveringTowers[1]); };
    // The covering towers are entered in the order in which they are created, and -1 marks a free
    // place.
    EXPECT_EQ(towersOver(site - Point(2, 2)), std::pair(static_cast<int>(at(site)), -1));
    map()->createCity(tile(second));
    EXPECT_EQ(towersOver(site + Point(2, 0)),
              std::pair(static_cast<int>(at(site)), static_cast<int>(at(second))));

    push("turret.cancel");
    EXPECT_FALSE(tile(site - Point(4, 4)).inTowerZone);
    EXPECT_EQ(towersOver(site + Point(2, 0)), std::pair(-1, -1));
}

TEST_F(TerritoryDrawing, NewsOfTheAllianceReloadTheMap)
{
    const Listener told({"worldAllianceRefresh"});
    // The news may come with or without a point, and either form has to reload the map and notify
    // once.
    for (const std::string& params : {std::string("{}"), json(R"({"pointId": ?})", at(site))})
    {
        const size_t requests = server.sent("world.get").size();
        server.pushes("push.world.al.flush", params);
        await([&] { return server.sent("world.get").size() > requests; });
        awaitArea();
    }
    EXPECT_EQ(told.heard.size(), 2u);
}
