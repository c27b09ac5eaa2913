/*
 * Follows the map as it loads its areas: a move sends world.get, a worker parses the reply, and
 * the tiles are drawn over several frames. Most tests hold the server's reply, so that they decide
 * what arrives, in which order and whether the map is still there by then. The usual path is ask,
 * answer, then awaitReplies or awaitArea before tiles are read. The rest covers borders between
 * kingdoms, what is kept or forgotten on a journey, and leaving while work is under way.
 */
#include "kit/OnMap.h"

#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/LogoutCommand.h"
#include "controller/SceneController.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "kit/ServerData.h"
#include "model/GlobalData.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/world/GoToTile.h"
#include "view/popup/world/WorldPopupOnceView.h"

namespace
{
// This follows the map across borders, so it isn't necessarily the player's home.
int kingdomOnShow()
{
    return GlobalData::shared()->playerInfo.currentServerId;
}

class MapStreaming : public OnMap
{
protected:
    // Members only, without braces or index, since they are combined with a place or with further
    // members.
    static constexpr const char* aCity = R"("t": 1, "o": "Bea", "l": 3)";

    /** Held by the server. */
    Received ask(const Point& tile = DynamicTiledMap::allInView)
    {
        // Holding must come first, or the request could be answered before the test has hold of
        // it. The frame lets the request go out, and the newest one is returned.
        server.holds("world.get");
        map()->m_map->updateDynamicMap(tile);
        frame();
        return server.sent("world.get").back();
    }
    /** Gives the workers their time. */
    void awaitReplies()
    {
        pass(100ms);
        world->setisAsyEnd(true);
        awaitArea();
    }
    /** Straight to the map, so that it is with a worker when this returns. */
    void handOver(const Received& request)
    {
        // The time stamp ties the reply to its request, so it has to be copied from there. The
        // points are a string with JSON inside, hence the escaped quotes.
        map()->callBackMapInfo(serverData(json(R"({"t": 0, "x": 420, "y": 510, "serverId": 1,
            "timeStamp": ..., "points": "[{\"i\": 612931, \"t\": 2}]"})",
                                               request["timeStamp"])));
    }
};
} // namespace

TEST_F(Player, TheWorldButtonLeadsToTheKingdomRoundHisCityAndBack)
{
    UIComponent* hud = UIComponent::getInstance();
    // The second visit shows that the view closed in the first doesn't come up again, and that
    // each way back sends one more world.leave.
    for (int visit = 1; visit <= 2; ++visit)
    {
        hud->showDownList();
        pass(1s);
        tap(hud, "m_worldBtn");
        await([] { return WorldMapView::instance() && !WorldMapView::instance()->isLoading(); });
        pass(2s);
        if (visit == 1)
        {
            tap(top<WorldPopupOnceView>(), "m_closeBtn");
            pass(1s);
        }
        EXPECT_EQ(popups(), 0);
        // Index 612931 is 1 + 420 + 510 * 1201, the tile 420, 510.
        const WorldCityInfo* own = WorldController::getInstance()->findTile(612931);
        ASSERT_TRUE(own);
        EXPECT_EQ(own->ownerName, "Aldric");
        const WorldMapView* map = WorldMapView::instance();
        EXPECT_LT(map->m_map->convertToWorldSpace(map->viewPointOf(*own)).distance({320, 568}), 1);
        EXPECT_STREQ(hud->m_xCoordText->getString(), "420");
        EXPECT_TRUE(hud->m_downListBag->isVisible()) << "until he scrolls, or taps his portrait";
        EXPECT_FALSE(map->m_loadingIcon->isVisible());
        picture("world-home");

        tap(hud, "m_homeBackBtn");
        await([] { return city() && !WorldMapView::instance(); });
        pass(2s);
        EXPECT_EQ(server.sent("world.leave").size(), static_cast<size_t>(visit));
    }
}

TEST_F(MapStreaming, ADragAsksForTheNextAreaOnceItHasGoneFarEnough)
{
    const size_t before = server.sent("world.get").size();
    // The finger rests before it lifts, so the map moves by this one slide alone: the shown x goes
    // from 420 to 422, yet nothing is asked.
    land({{560, 560}});
    slide({{60, 560}});
    pass(200ms);
    lift();
    EXPECT_EQ(server.sent("world.get").size(), before);
    EXPECT_STREQ(UIComponent::getInstance()->m_xCoordText->getString(), "422");

    drag({560, 560}, {60, 560});
    pass(2s);
    awaitArea();
    ASSERT_GT(server.sent("world.get").size(), before);
    // The count taken at the start is the position of the first new request; later ones may have
    // followed while the map was still gliding.
    const Received request = server.sent("world.get")[before];
    EXPECT_EQ(request["type"] + " " + request["serverId"], "0 1");
    // A sideways drag raises x and lowers y on an isometric map, so their difference measures the
    // way: -90 at the city, -84 at the request.
    EXPECT_EQ(std::stoi(request["x"]) - std::stoi(request["y"]), 420 - 510 + 6);

    // Over the grass, the alliance's ground and the throne
    lookAt(ownFortress + Point(-4, -4));
    EXPECT_TRUE(
        map()->m_territoryBorderLayer->getChildByTag(static_cast<int>(at(ownFortress - Point(5, 5)))));
    picture("world-territory");
    lookAt(WorldController::centreTile);
    EXPECT_EQ(tile({599, 601}).cityType, WorldCityType::throne);
    // The throne covers several tiles, and each points to the main one at 600, 600.
    EXPECT_EQ(tile({599, 601}).getMainIndex(), static_cast<int>(at({600, 600})));
    EXPECT_EQ(tile({602, 600}).terrainType, "stop");
    picture("world-throne");
}

TEST_F(MapStreaming, AnAreaReplacesWhatWasThereAndSkipsWhatMakesNoSense)
{
    // The city covers this tile too, so replacing it has to clear both.
    ASSERT_EQ(tile(enemyCity - Point(1, 1)).getMainIndex(), static_cast<int>(at(enemyCity)));
    // Two good things among many odd ones: a city without an owner, an unknown type, a city on the
    // first column, and indices outside the map. The last tile is 1201 * 1201 = 1442401, so
    // 1442402 is one too many. Neither the number nor the null may stop the rest from being read.
    showArea(thing({425, 505}, aCity) + "," + thing(farm, R"("t": 1)") + "," +
             thing(sawmill, R"("t": 6, "st": 1, "rt": 2)") + "," + thing(monster, R"("t": 77)") + "," +
             thing({0, 5}, aCity) + "," + thing(emptyLand, R"("t": 0, "taid": "a2", "tdirection": "_")") +
             R"(, {"i": 0, "t": 1}, {"i": -4, "t": 3}, {"i": 1442402, "t": 3}, 5, null)");

    for (const Point& place : {enemyCity, enemyCity - Point(1, 1), farm, sawmill})
    {
        EXPECT_EQ(tile(place).cityType, WorldCityType::empty);
        EXPECT_EQ(tile(place).ownerName, "");
        EXPECT_EQ(tile(place).parentCityIndex, -1);
    }
    EXPECT_EQ(tile({424, 504}).ownerName, "Bea");
    EXPECT_EQ(tile({424, 504}).cityTilePoint, Point(424, 504));
    // The city at 0, 5 has index 6006; counting one back gives 6005, which is 1200, 4 on the far
    // side of the map.
    EXPECT_FALSE(world->findTile(at({1200, 4}))) << "a city on the first column reaches into the row before";
    EXPECT_FALSE(world->findTile(0));
    tapTile(monster);
    EXPECT_EQ(map()->m_ringLayer->getChildrenCount() + popups(), 0);

    // Even a reply whose points can't be parsed replaces the area, so the city from before goes.
    showArea("{broken");
    EXPECT_EQ(tile({425, 505}).cityType, WorldCityType::empty);
}

TEST_F(MapStreaming, TheNearestTilesAreDrawnFirstAndFewInAFrame)
{
    std::string lines;
    // Every tile gets an alliance of its own, its index, so that each one draws a border line that
    // can be counted.
    for (const unsigned index : WorldMapView::getCurrentTile(ownCity, 26, 11, 1201))
        lines += (lines.empty() ? "" : ",") +
                 thing(WorldController::getPointByIndex(index),
                       json(R"("t": 0, "tdirection": "0_l", "taid": ?)", std::to_string(index)));
    const Node* drawn = map()->m_territoryBorderLayer;
    // Lines from the first load would spoil the count.
    map()->m_territoryBorderLayer->removeAllChildren();
    answer(ask(), lines);
    // Ends at the first frame that has drawn anything, so one frame's share is counted: 1 + 4 + 8
    // + 12 + 16 = 41, the rings round the city.
    await([drawn] { return drawn->getChildrenCount() > 0; });

    // 41 tiles lie within four steps of one.
    ASSERT_EQ(drawn->getChildrenCount(), 41);
    for (const Node* line : drawn->getChildren())
    {
        const Point away = WorldController::getPointByIndex(line->getTag()) - ownCity;
        EXPECT_LE(std::abs(away.x) + std::abs(away.y), 4);
    }
    EXPECT_TRUE(map()->m_loadingIcon->isVisible());
    awaitArea();
    EXPECT_EQ(drawn->getChildrenCount(), 592);
    EXPECT_FALSE(map()->m_loadingIcon->isVisible());
}

TEST_F(MapStreaming, OnlyANewerWholeAreaOutdatesAReply)
{
    const Received old = ask();
    // Sets the time stamps of the requests apart, so that the map can tell older from newer.
    wait(2s);
    const Received whole = ask();
    wait(2s);
    const Received single = ask(farm);
    EXPECT_EQ(single["type"], "1");

    // A newer request for a whole area is out, so this reply must be dropped.
    answer(old, thing(emptyLand, aCity));
    awaitReplies();
    EXPECT_EQ(tile(emptyLand).cityType, WorldCityType::empty);

    // The request for the farm is newer but covers a single tile, so it doesn't outdate this
    // reply, and both are taken.
    answer(whole, thing(emptyLand, aCity));
    answer(single, thing(farm, R"("t": 2, "o": "Bea")"));
    awaitReplies();
    EXPECT_EQ(tile(emptyLand).cityType, WorldCityType::city);
    EXPECT_EQ(tile(farm).cityType, WorldCityType::camp);

    // One tile ends the wait too, and what a lost reply has kept back comes with the next one.
    answer(ask(farm), thing(farm, R"("t": 0)"));
    awaitArea();
    ask();
    giveUp();
    server.releases("world.get");
    awaitArea();
    EXPECT_FALSE(map()->isLoading());
    EXPECT_FALSE(map()->m_loadingIcon->isVisible());
}

TEST_F(MapStreaming, WhatWasAskedOfAKingdomThatWasLeftIsDropped)
{
    const Received withServer = ask();
    // The same request is answered twice: now, so that a worker has it when the kingdom changes,
    // and again after the change. Neither may leave a tile behind.
    handOver(withServer);
    map()->gotoTilePoint(ownCity, 2, false);
    answer(withServer, thing(emptyLand, aCity));
    awaitReplies();
    EXPECT_EQ(kingdomOnShow(), 2);
    EXPECT_TRUE(world->cityInfo.empty());

    answer(server.sent("world.get").back(), thing(farm, aCity));
    awaitArea();
    EXPECT_EQ(tile(farm).serverId, 2);
}

TEST_F(MapStreaming, HisPlacesLieInThePlayersOwnKingdom)
{
    const int home = kingdomOnShow();
    map()->gotoTilePoint(ownCity, 2, false);
    awaitArea();
    // Takes an index without a kingdom, so the map must first return from kingdom 2 to the
    // player's own.
    goToTileAndOpenIt(static_cast<int>(at(farm)));
    awaitArea();
    EXPECT_EQ(kingdomOnShow(), home);
    EXPECT_EQ(tile(farm).serverId, home);
}

TEST_F(MapStreaming, LeavingOrLoggingOutWhileAWorkerParsesLeavesNothingBehind)
{
    SceneController* scenes = SceneController::getInstance();
    // A worker has the reply when the scene is cleared in the next step; its result must not fill
    // the tiles of a map that is gone.
    handOver(ask());
    scenes->doLastSceneClear(SceneController::sceneWorld);
    await([] { return !map(); });
    EXPECT_TRUE(world->cityInfo.empty());

    scenes->doSceneInit(SceneController::sceneWorld, false, true, false, -1, MapType::normal);
    frame();
    // The new map has sent this request itself. It is still unanswered because the hold from ask()
    // lasts.
    handOver(server.sent("world.get").back());
    LogoutCommand::resetClient();
    await([] { return !map(); });
    EXPECT_TRUE(world->cityInfo.empty());
}

TEST_F(MapStreaming, ScrollingOverTheBorderChangesTheKingdomUnderAStillPicture)
{
    lookAt({1199, 300});
    // The river and the neighbour's bank are in view.
    EXPECT_EQ(server.sent("world.get").back()["serverId"], "2");
    // The neighbour's tiles are known under their own coordinates while the first kingdom is still
    // on show.
    EXPECT_EQ(tile({0, 300}).serverId, 2);
    picture("world-border");

    DynamicTiledMap* ground = map()->m_map;
    const Point bank = ground->getViewPointByTilePoint({1, 300}, 2);
    // The shift that brings the bank of kingdom 2 to 320, 568. Tile points are in the map's own
    // scale, so they are scaled before the map's position is added.
    const Point way = Point(320, 568) - (ground->getPosition() + bank * ground->getScale());
    ground->setPosition(ground->getPosition() + way);
    awaitArea();
    EXPECT_EQ(kingdomOnShow(), 2);
    // The map has changed its kingdom and origin, yet the tile has to be where the shift put it,
    // or the picture would jump.
    EXPECT_LT(onScreen({1, 300}).distance({320, 568}), 1);
    EXPECT_TRUE(map()->m_maskLayer->getChildByTag(DynamicTiledMap::maskTag)->isVisible());
    picture("world-abroad");

    // Beyond the outermost kingdom the map stays where it is.
    lookAt({1200, 300});
    const Point atEdge = ground->getPosition();
    ground->setPosition(atEdge + way);
    EXPECT_EQ(ground->getPosition(), atEdge);
    EXPECT_EQ(kingdomOnShow(), 2);

    // At a corner the void is in view beside a neighbour.
    lookAt({1198, 1198});
    EXPECT_EQ(server.sent("world.get").back()["serverId"], "3");

    touch(UIComponent::getInstance()->m_goHomeBtn);
    awaitArea();
    EXPECT_EQ(kingdomOnShow(), 1);
    EXPECT_EQ(tile(ownCity).ownerName, "Aldric");
}

TEST_F(MapStreaming, WithoutItsFileTheFightMapLeadsToTheCity)
{
    SceneController* scenes = SceneController::getInstance();
    for (const int before : {SceneController::sceneWorld, SceneController::sceneLoading})
    {
        SCOPED_TRACE(before);
        expectLog("ServerFight.tmx");
        scenes->doLastSceneClear(SceneController::sceneWorld);
        EXPECT_FALSE(city());
        // Set by hand to cover both ways in: from the world scene, and from loading, before any
        // city was shown.
        scenes->currentSceneId = before;
        scenes->doSceneInit(SceneController::sceneWorld, false, true, false, -1, MapType::serverFight);
        await([] { return city() != nullptr; });
        // The type must go back too, or the next visit would look for the fight map again.
        EXPECT_EQ(world->currentMapType, MapType::normal);
    }
}

TEST_F(MapStreaming, AJourneyLeavesBehindWhatIsDrawnAndForgetsTheBareLand)
{
    // Makes sure the land is known at first; otherwise its absence at the end would prove nothing.
    ASSERT_TRUE(world->findTile(at(emptyLand)));
    server.pushes("push.world.mv", json(R"({"o": "Maud", "t": 1, "l": 9, "i": ?})", at({424, 506})));
    lookAt({100, 100});
    EXPECT_TRUE(world->findTile(at(emptyLand))) << "a city is still landing there";
    // Gives the city time to land. Only then may the next journey forget the bare land.
    pass(5s);
    lookAt({100, 300});
    EXPECT_FALSE(world->findTile(at(emptyLand)));

    // With replies held, whatever is seen after the jump comes from what the map has kept.
    server.holds("world.get");
    map()->jumpToTile(enemyCity, false);
    pass(1s);
    EXPECT_EQ(tile(enemyCity).ownerName, "Grumble");
    EXPECT_EQ(world->playerTileInfo.at("Grumble").level, 4);
    EXPECT_FALSE(map()->m_underNodes[at(enemyCity)].empty());
    picture("back-again");
}

TEST_F(MapStreaming, AnAreaThatALostLineHasKeptBackIsAskedForAgain)
{
    server.holds("world.get");
    map()->jumpToTile(WorldController::centreTile, false);
    frame();
    server.loses("world.get");
    Server::dropsLine();
    // The reply to the first request is lost, so this tile can be found only if the map asks again
    // once the line is back.
    await([this] { return world->findTile(at({599, 601})); });
}

TEST_F(MapStreaming, MonstersAndShieldsEndWithoutAWordFromTheServer)
{
    // In seconds, as the server writes it. Both the monster's end and the shield's end are set to
    // it.
    const long long soon = static_cast<long long>(world->getTime() / 1000) + 60;
    showArea(thing(monster, json(R"("t": 9, "t1": "700201", "mchp": 5, "rt": ?)", soon)) + "," +
             thing(enemyCity, json(R"(..., "pt": ?)", aCity, soon)));
    ASSERT_EQ(tile(monster).cityType, WorldCityType::monster);
    ASSERT_GT(world->playerTileInfo["Bea"].protectTime, 0);
    // One second past that end, with no push in between: the map has to end both by its own clock.
    wait(61s);
    frame();
    EXPECT_EQ(tile(monster).cityType, WorldCityType::empty);
    EXPECT_EQ(world->playerTileInfo["Bea"].protectTime, 0);
}
