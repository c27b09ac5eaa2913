/*
 * Plays the player's finger on the world map and checks where it lands, what opens, and which
 * marches and city moves reach the server. A test brings a tile into view, then touches, drags or
 * calls the map directly, and lets frames or seconds pass before it reads the result, because
 * scrolling, popups and replies need time. Results come from the map's own nodes, from the shared
 * world and player data, and from the requests that the test server has recorded. Stamina prices
 * and unlock levels are written into shared objects before the action that depends on them.
 */
#include "kit/OnMap.h"

#include "Ext/GUI/CCLabelQJ.h"
#include "controller/EnemyInfoController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "engine/draw/Sprite.h"
#include "kit/ServerData.h"
#include "kit/Told.h"
#include "model/GlobalData.h"
#include "scene/world/BlankTile.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"

namespace
{
class MapTouches : public OnMap
{
protected:
    // The target goes in as a tile index, not as a point, and the soldier list stays empty, so a
    // march can be deployed without an army.
    static ValueDict* troopsFor(const Point& target, int owner = 1)
    {
        ValueDict* troops = ValueDict::create();
        troops->set("targetIndex", static_cast<int>(at(target)));
        troops->set("haveOwner", owner);
        troops->set("soldier", ValueDict::create());
        return troops;
    }
};
} // namespace

// Tiles are diamonds on the screen: 120 to the side or 60 down is still the mine, but 70 to the
// side together with 36 down already crosses an edge, to the neighbour at x + 1 or y + 1. Going 70
// up reaches the tile that is one less in both.
TEST_F(MapTouches, AFingerFindsItsTileUpToTheEdgesAtAnyZoom)
{
    // The tile is read while the finger is still down. The slide and the rest before lifting end
    // the gesture as a drag that has come to a stop, not as a tap or a fling.
    const auto landsOn = [this](const Point& place)
    {
        land({place});
        const Point found = map()->m_touchTilePoint;
        slide({place + Point(20, 0)});
        pass(200ms);
        lift();
        frame();
        return found;
    };
    // The first pass runs at the starting zoom and the second after one pinch. The offsets are in
    // the map's own coordinates, so the same numbers hold for both.
    for (int pinches = 0; pinches < 2; ++pinches)
    {
        for (const auto& [offset, step] : {std::pair{Point(0, 0), Point(0, 0)},
                                           {{120, 0}, {0, 0}},
                                           {{0, -60}, {0, 0}},
                                           {{70, -36}, {1, 0}},
                                           {{-70, -36}, {0, 1}},
                                           {{0, 70}, {-1, -1}}})
        {
            // The slide of the previous press may have moved the map, so the mine is brought back
            // into view.
            lookAt(ironMine);
            const Point viewPoint = map()->viewPointOf(at(ironMine)) + offset;
            EXPECT_EQ(landsOn(map()->m_map->convertToWorldSpace(viewPoint)), ironMine + step);
        }
        // Fingers 40 apart end 340 apart, a spread of 8.5 times, so the pinch asks for far more
        // than the limit; after the wait the scale must have settled at 1.5 or less.
        land({{300, 560}, {340, 560}});
        slide({{150, 560}, {490, 560}});
        lift();
        pass(1500ms);
        EXPECT_GT(world->worldScale, 1.1f);
        EXPECT_LE(map()->m_map->getScale(), 1.5f);
    }
    // The zoom is held in the world object, not in this test, so it is put back by hand.
    world->worldScale = 1;
}

// A point 80 above the monster's tile lies on its picture but belongs to the tile behind it. The
// ground decides: the ring opens on the empty land and no popup appears.
TEST_F(MapTouches, TheLandBehindAMonstersHeadCanBeChosen)
{
    lookAt(monster);
    touch(onScreen(monster) + Point(0, 80));
    pass(1s);
    EXPECT_EQ(popups(), 0);
    const auto* ring = findIn<BlankTile>(map()->m_ringLayer);
    ASSERT_TRUE(ring);
    EXPECT_EQ(ring->getTileIndex(), at(emptyLand));
}

TEST_F(MapTouches, AFlingIsBrakedAndTheArrowLeadsHome)
{
    const Sprite* arrow = map()->m_directionArrow;
    EXPECT_FALSE(arrow->isVisible());
    // The finger covers 650 points in 50 ms, yet the first frame after the release may carry the
    // map only about 12 further. The two seconds then let it run out.
    drag({320, 900}, {320, 250}, 50ms);
    const Point released = map()->m_map->getPosition();
    frame();
    EXPECT_NEAR(released.y - map()->m_map->getPositionY(), 12, 0.6);
    pass(2s);

    // The city lies straight below, to the left, and up to the right.
    const struct
    {
        Point tile;
        Point place;
        // Degrees clockwise from straight down, so 90 points left. In the last case the arrow
        // stands 180 right of and 90 above the screen's centre (320, 568), which is 26.6 degrees
        // above level: 270 - 26.6 = 243.4.
        float angle;
        const char* miles;
    } cases[] = {{{410, 500}, {320, 165}, 0, "12\nkm"},
                 {{430, 500}, {140, 568}, 90, "25\nkm"},
                 {{420, 530}, {500, 658}, 243.4f, "28\nkm"}};
    for (const auto& each : cases)
    {
        lookAt(each.tile);
        EXPECT_TRUE(arrow->isVisible());
        EXPECT_LT(arrow->getPosition().distance(each.place), 1);
        EXPECT_NEAR(arrow->getRotation(), each.angle, 0.1);
        EXPECT_STREQ(map()->m_distanceLabel->getString(), each.miles);
    }
    picture("world-arrow");

    YesNoDialog* dialog = YesNoDialog::showYesDialog("Wait");
    pass(500ms);
    // Visibility is asked of the whole tree, so the check holds whether the arrow itself or a node
    // above it is hidden.
    EXPECT_FALSE(arrow->isVisibleInTree());
    tap(dialog, "m_btnOk");
    touch(map()->m_directionArrow);
    EXPECT_LT(onScreen(ownCity).distance({320, 568}), 1);
    EXPECT_FALSE(arrow->isVisible());
}

// The player data is held by reference, so the same variable shows the stay abroad and the return.
// A touch on the sign itself must change nothing before the button is tried.
TEST_F(MapTouches, OnlyTheButtonBesideTheKingdomsSignLeadsHome)
{
    map()->gotoTilePoint({300, 300}, 2, true);
    pass(4s);
    const PlayerInfo& player = GlobalData::shared()->playerInfo;
    // If the visit abroad has not come about, the checks below would prove nothing, so the test
    // stops here.
    ASSERT_FALSE(player.isInSelfServer());
    picture("abroad");
    touch(node(UIComponent::getInstance(), "m_serverNode")->convertToWorldSpace({20, 17}));
    pass(2s);
    EXPECT_FALSE(player.isInSelfServer());
    touch(UIComponent::getInstance()->m_goHomeBtn);
    pass(2s);
    EXPECT_TRUE(player.isInSelfServer());
    EXPECT_LT(onScreen(ownCity).distance({320, 568}), 1);
}

TEST_F(MapTouches, AHuntCostsStaminaInAdvanceAndOtherMarchesNone)
{
    // Replies are held back, so the stamina seen below is what was taken on sending, before the
    // server has said anything.
    server.holds("world.march");
    GlobalData::shared()->worldConfig.monsterStaminaCost = 10;
    GlobalData::shared()->worldConfig.bossStaminaCost = 25;
    const auto deploy =
        [](const Point& target, int owner, MarchMethodType method, const std::string& text = "")
    { return map()->afterMarchDeploy(troopsFor(target, owner), method, text, WorldCityType::empty); };
    // Fields that are missing or empty still leave their spaces: "6 1  " has type 6, owner flag 1,
    // and neither ept nor team.
    const auto lastSent = [this]
    {
        const Received march = server.sent("world.march").back();
        return march["type"] + " " + march["ownerFlag"] + " " + march["ept"] + " " + march["team"];
    };

    // Exactly the price of a boss, which leaves 0. The marches to the camp and to the rally must
    // still go out with that, and the monster, at 10, must be refused.
    world->currentStamina = 25;
    lookAt(boss);
    EXPECT_TRUE(deploy(boss, 1, MarchMethodType::undecided));
    EXPECT_EQ(lastSent(), "6 1  ");
    EXPECT_EQ(world->currentStamina, 0);
    EXPECT_LT(onScreen(ownCity).distance({320, 568}), 1);
    // Sending has moved the view back to the own city, so the area there has to arrive before the
    // next march.
    awaitArea();

    // With haveOwner 3 the request carries owner flag 0 and ept 2, unlike the plain flag 1 of the
    // boss march.
    EXPECT_TRUE(deploy(monsterCamp, 3, MarchMethodType::undecided));
    EXPECT_EQ(lastSent(), "0 0 2 ");
    EXPECT_TRUE(deploy(allyCity, 1, MarchMethodType::joinRally, "team-1"));
    EXPECT_EQ(lastSent(), "5 1  team-1");
    EXPECT_FALSE(deploy(monster, 1, MarchMethodType::undecided));
    EXPECT_EQ(server.sent("world.march").size(), 3u);
}

// The march goes to the ally's city, but the last argument names a boss as the rally's enemy, and
// that sets the price: 30 - 25 = 5. The refusal gives the 25 back.
TEST_F(MapTouches, ARallyAgainstABossThatIsRefusedCostsNoStamina)
{
    GlobalData::shared()->worldConfig.bossStaminaCost = 25;
    world->currentStamina = 30;
    server.holds("world.march");
    EXPECT_TRUE(map()->afterMarchDeploy(troopsFor(allyCity), MarchMethodType::joinRally, "team-1",
                                        WorldCityType::boss));
    EXPECT_EQ(world->currentStamina, 5);
    server.replies("world.march", R"({"errorCode": "103730"})");
    pass(100ms);
    EXPECT_EQ(world->currentStamina, 30);
}

TEST_F(MapTouches, TheCityMovesAndOnlyTapsOnItWaitUntilItHasLanded)
{
    ToolInfo& randomMove = ToolController::getInstance()->getToolInfoById(200001);
    randomMove.uuid = "random";
    EnemyInfoController::getInstance()->currentAlertKind = static_cast<int>(MarchMethodType::rally);
    WorldMapView::afterCityMove(serverData(R"({"point": 0, "goodsId": "random"})"));
    EXPECT_TRUE(server.sent("world.mv").empty()) << "he has fled from a rally";

    const Point target = {424, 506};
    Server::changesPlayer(R"({"items": [{"itemId": "200002", "count": 1, "uuid": "move"}]})");
    WorldMapView::afterCityMove(serverData(json(R"({"goodsId": "move", "point": ?})", at(target))));
    // The move passes through the server, so the new city point does not appear at once.
    await([&] { return world->selfCityPoint == target; });
    pass(1s);
    EXPECT_LT(onScreen(target).distance({320, 568}), 1);
    // A city covers its own tile and those one less in x, in y and in both, so the far corner must
    // carry the owner's name too.
    EXPECT_EQ(tile(target - Point(1, 1)).ownerName, "Aldric");
    EXPECT_EQ(tile(ownCity).cityType, WorldCityType::empty);
    // The popup is closed again after each tap, so that the next call does not find the ring of
    // the one before.
    const auto opens = [this](const Point& place)
    {
        touch(onScreen(place));
        const bool hasRing = map()->m_ringLayer->getChildrenCount() > 0;
        map()->onCloseTilePopup();
        return hasRing;
    };
    pass(2s);
    for (const Point part : {Point(0, 0), Point(1, 0), Point(1, 1), Point(0, 1)})
        EXPECT_FALSE(opens(target - part)) << "it is still in the air";
    EXPECT_TRUE(opens(target + Point(1, 1)));
    pass(1700ms);
    EXPECT_TRUE(opens(target));
    EXPECT_FALSE(map()->m_objectLayer->getChildByTag(static_cast<int>(at(target))));

    // The server agrees.
    map()->updateSelfName();
    awaitArea();
    EXPECT_EQ(tile(target).ownerName, "Aldric");
    EXPECT_EQ(tile(ownCity).cityType, WorldCityType::empty);
}

// A result is the corner tile of a square that reaches one tile less in x and y. Blocking the tile
// two to the left therefore rules out the place one to the left, and the search goes on to y + 1.
TEST_F(MapTouches, TheSearchForRoomTakesTheNearestFreeSquare)
{
    showArea(thing(ownCity, R"("t": 2)"));
    EXPECT_EQ(map()->getBestLocIndex(static_cast<int>(at(emptyLand))), at(emptyLand));
    // The square to the right would hold the camp.
    EXPECT_EQ(map()->getBestLocIndex(static_cast<int>(at(ownCity))), at(ownCity - Point(1, 0)));
    tile(ownCity - Point(2, 0)).terrainType = "stop";
    EXPECT_EQ(map()->getBestLocIndex(static_cast<int>(at(ownCity))), at(ownCity + Point(0, 1)));
    EXPECT_EQ(map()->getBestLocIndex(5), 5u) << "it is not loaded";
}

TEST_F(MapTouches, SomeTilesRefuseATapAndSayWhy)
{
    FunBuildController* buildings = FunBuildController::getInstance();
    // One level above the present city, so the iron tile is still locked, whatever level the
    // fixture starts with.
    buildings->m_ironOpenLv = buildings->getMainCityLv() + 1;
    const auto now = static_cast<long long>(world->getTime());
    const struct
    {
        std::string members;
        std::string hint;
    } cases[] = {
        {R"("t": 3, "t1": "2", "v": 5, "rt": 2000000000)",
         localText("108666", {std::to_string(buildings->m_ironOpenLv), "Iron"})},
        {json(R"("t": 0, "et1": ?)", std::to_string(now * 10)), localText("10005052")},
        {R"("t": 12)", ""},
    };
    for (const auto& each : cases)
    {
        showArea(thing(emptyLand, each.members));
        touch(onScreen(emptyLand));
        EXPECT_EQ(takeHints(), each.hint);
        // A popup that opens late would show up within this time. The sum below is 0 only when
        // there is neither a ring nor a popup.
        pass(600ms);
        EXPECT_EQ(map()->m_ringLayer->getChildrenCount() + popups(), 0) << each.members;
        EXPECT_TRUE(map()->m_clickedTiles.empty());
    }
}
