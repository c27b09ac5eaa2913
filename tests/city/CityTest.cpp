/*
 * Runs the real city scene on a made-up city of four buildings. The fixture hands over the
 * building list as if the server had sent it, enters the scene and keeps a pointer to it. Tests
 * then change the building records, post notices, move the camera or tap, let time pass, and read
 * the result from the scene's nodes, the camera, the HUD or the requests sent. Camera moves and
 * effects need time, so the length of each pass() belongs to what is being tested.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelBatch.h"
#include "Net/LogInData.h"
#include "controller/FriendsController.h"
#include "controller/FunBuildController.h"
#include "controller/FunctionOpenController.h"
#include "controller/InvitedFriendsListController.h"
#include "controller/SceneController.h"
#include "engine/control/Button.h"
#include "engine/draw/SpriteBatch.h"
#include "kit/Find.h"
#include "kit/FullCity.h"
#include "kit/Game.h"
#include "kit/ServerData.h"
#include "model/GlobalData.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/WallBuild.h"
#include "view/popup/hud/UIComponent.h"

#include <algorithm>

/** The player's city after the log-in. */
class City : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        GlobalData::shared()->buildingPicStyle = 2;
        // A building's key is itemId * 1000 + pos: the farm, 415000 on slot 33, becomes 415000033,
        // and the castle on slot 0 becomes 400000000. The list comes before the change of scene so
        // that the city finds its buildings when it is entered.
        FunBuildController::getInstance()->retDataFromServer(serverData(R"({"building": [
            {"itemId": 400000, "pos": 0, "level": 5, "uuid": "castle"},
            {"itemId": 419000, "pos": 1, "level": 2, "uuid": "wall"},
            {"itemId": 415000, "pos": 33, "level": 3, "uuid": "farm"},
            {"itemId": 423000, "pos": 34, "level": 3, "uuid": "barracks"}]})"));
        SceneController::getInstance()->gotoScene(SceneController::sceneCity);
        pass(100ms);
        city = SceneController::getInstance()->getImperialScene();
        // A fatal failure in SetUp keeps the test body from running, so the tests can use the
        // pointer unchecked.
        ASSERT_TRUE(city);
    }

    // Pass only keys that exist: indexing the map with an unknown one would add an empty record to
    // it.
    static FunBuildInfo& building(int key) { return GlobalData::shared()->buildingMap[key]; }
    /** Where the camera shows a place, as a share of the window. */
    Point shown(float x, float y) const
    {
        const Point point = city->onGetSceenPt(x, y);
        return {point.x / width, point.y / height};
    }

    // Set once for the scene entered in SetUp. A test that visits the city again should ask
    // SceneController for the scene, as the count of signs below does.
    ImperialScene* city = nullptr;
};

TEST_F(City, AsksOnceForWhatOthersTellOfIt)
{
    pass(1s);
    for (const char* command :
         {"al.stamina.showhelp", "alliance.tile.info.get", "alliance.tiles.getall", "login.init.end"})
        EXPECT_EQ(server.sent(command).size(), 1u) << command;
}

TEST_F(City, ShowsEachBuildingOnItsSlotAndGroundOnTheOthers)
{
    EXPECT_EQ(GlobalData::shared()->buildingMap.size(), 4u);
    for (const auto& [key, info] : GlobalData::shared()->buildingMap)
    {
        FunBuild* node = city->getFunBuildById(key);
        ASSERT_TRUE(node) << key;
        // The remainder is the slot: 423000034 % 1000 = 34.
        EXPECT_EQ(node->getTag(), key % 1000);
        EXPECT_GT(node->m_mainNodeW, 0) << key;
    }
    // The answer is the slot itself, or 0 for none. Slot 33 is given back although the farm stands
    // on it, so a number other than 0 does not prove that the place is free.
    EXPECT_EQ(city->findCanBuildTile(70), 0);
    EXPECT_EQ(city->findCanBuildTile(40), 40);
    EXPECT_EQ(city->findCanBuildTile(33), 33) << "taken, and in no row";
    // A slot without a known place gives the origin.
    EXPECT_EQ(city->getTileCenterPos(59), Point());
}

TEST_F(City, ItsSignsAndPicturesFollowNewLogInData)
{
    // The safe pointers keep the old nodes alive. Otherwise a new node could be created at the
    // address of a deleted one, and the comparisons below would take it for the same.
    const CCSafeObject<FunBuild> castle = city->getFunBuildById(400000000);
    const CCSafeObject<FunBuild> farm = city->getFunBuildById(415000033);
    const CCSafeObject<WallBuild> wall = findIn<WallBuild>(city);
    building(400000000).level = 17; // the looks change behind 5, 10 and 15
    building(419000001).level = 6;
    // The castle goes from level 5 to 17 and the wall from 2 to 6, so both get new nodes. The
    // farm's record is unchanged, and its node has to survive.
    post(LogInData::renewed);
    EXPECT_NE(city->getFunBuildById(400000000), castle);
    EXPECT_NE(findIn<WallBuild>(city), wall);
    EXPECT_EQ(city->getFunBuildById(415000033), farm);
    EXPECT_TRUE(std::ranges::any_of(findAll<CCLabelBatch>(city), [](const CCLabelBatch* sign)
                                    { return sign->getString() == std::string("17"); }));
}

TEST_F(City, NamesNoMoreThanItsSlots)
{
    // The expected line must be announced before the call that causes it.
    expectLog("Node citys could not more than m_nodeCity!");
    Node* node = Node::create();
    EXPECT_FALSE(city->onAssignCCBMemberVariable(city, "m_node60", node));
    EXPECT_TRUE(city->onAssignCCBMemberVariable(city, "m_river12", node));
    EXPECT_FALSE(city->onAssignCCBMemberVariable(city, "m_river8", node));
    // The first argument is the target: a name meant for another node than the city is refused.
    EXPECT_FALSE(city->onAssignCCBMemberVariable(node, "m_wallNode", node));
}

TEST_F(City, TheCameraBringsAPlaceWhereTheMoveSays)
{
    pass(2s); // after the tutorial's end it keeps to one scale
    // x and y are the shares of the window where the place should end up. lift, a share of the
    // window's height, is how far above the requested point that place lies: with anchor 0 the
    // point 0.16 of a window higher comes to the middle.
    struct Case
    {
        int anchorType;
        float x, y, lift;
    };
    for (const Case& c : {Case{0, 0.5f, 0.5f, 0.16f}, Case{1, 0.5f, 0.75f, 0}, Case{5, 0.5f, 0.66f, 0},
                          Case{3, 0.31f, 0.55f, 0}})
    {
        // The move takes 0.5 seconds and ends at scale 0.6, so the 700 ms below outlast it.
        city->onMoveToPos(2400, 1700, c.anchorType, 0.5f, 0.6f, false);
        city->onMoveToPos(100, 100, c.anchorType, 0.5f, 0.6f, false); // the first is still under way
        EXPECT_TRUE(city->getUnMoveScence());
        pass(700ms);
        EXPECT_FALSE(city->getUnMoveScence());
        EXPECT_FLOAT_EQ(city->getTouchLayerScale(), 0.6f);
        // The target is still that of the first call; the second, to (100, 100), must have been
        // ignored.
        const Point place = shown(2400, 1700 + c.lift * height);
        EXPECT_NEAR(place.x, c.x, 0.01) << c.anchorType;
        EXPECT_NEAR(place.y, c.y, 0.01) << c.anchorType;
    }
}

TEST_F(City, GoesBackToTheSavedPlaceOnce)
{
    city->onMoveToPos(2000, 1500, 1, 0, 0.7f, false);
    city->onSaveCurPos();
    const Point saved = shown(2000, 1500);
    city->onMoveToPos(1500, 1800, 1, 0, 0.7f, false);
    // The saved place is used up by this return.
    city->onGoBackOldPos();
    pass(300ms);
    EXPECT_NEAR(shown(2000, 1500).x, saved.x, 0.01);
    city->onMoveToPos(1500, 1800, 1, 0, 0.7f, false);
    // With nothing saved any more the second return must leave the camera alone, so what counts is
    // where it stands now, not the place saved before.
    const Point left = shown(2000, 1500);
    city->onGoBackOldPos();
    pass(300ms);
    EXPECT_NEAR(shown(2000, 1500).x, left.x, 0.01);
}

TEST_F(City, ARequestForFriendshipIsAnnouncedOnEveryVisitAndAnInvitationsRewardWhenItComes)
{
    // Counts the buttons of the current scene, which is asked for on each call because a visit may
    // replace it.
    const auto signs = []
    { return findAll<Button>(SceneController::getInstance()->getImperialScene()).size(); };
    fullCity::visit();
    const size_t before = signs();
    // The sign comes with the reply, without another visit, and the next visit shows it again.
    server.replies("contact.get", R"({"contactList": [{"uid": 7, "relation": 4}]})");
    EXPECT_EQ(signs(), before + 1);
    fullCity::visit();
    EXPECT_EQ(signs(), before + 1);

    // Once the local record is reset, the next visit shows no sign for the request.
    FriendsController::getInstance()->resetLocalSeenApply();
    fullCity::visit();
    EXPECT_EQ(signs(), before);
    // The invited player's mainLv has reached nextLv, 5 of 5. The sign appears at once but, unlike
    // the one for a friend's request, is gone on the next visit.
    InvitedFriendsListController::getInstance()->endGetInvitedFriendsList(
        serverData(R"({"invitedFriendsList": [{"inviteeUid": "8", "mainLv": 5, "nextLv": 5}]})"));
    EXPECT_EQ(signs(), before + 1);
    fullCity::visit();
    EXPECT_EQ(signs(), before);
}

TEST_F(City, AFunctionThatOpensWhileThePlayerIsElsewhereWaitsForHim)
{
    const auto isOpen = [] { return FunctionOpenController::share()->isOpenFunction("stamina_speedup"); };
    server.pushes("push.open.function", R"({"open_function": "stamina_speedup"})");
    EXPECT_FALSE(isOpen()); // the city needs a second for it, and is left
    fullCity::visit();
    // Longer than the second that the city needs, and this time nobody leaves it.
    pass(1500ms);
    EXPECT_TRUE(isOpen());
}

TEST_F(City, ItsSecondLeadsABuildingThroughItsWork)
{
    constexpr int key = 423000034;
    const double now = worldTime();
    FunBuildInfo& barracks = building(key);

    barracks.state = FunBuildInfo::upgrading;
    // The end lies a second in the past, so only the pending flag can hold the upgrade back.
    barracks.updateTime = now - 1;
    barracks.timedUpgradePending = true;
    // Called directly, the step runs without any time passing, so the effect of each state can be
    // checked by itself.
    city->onEnterFrame(0);
    EXPECT_EQ(barracks.state, FunBuildInfo::upgrading) << "the server has not confirmed it yet";
    barracks.timedUpgradePending = false;
    city->onEnterFrame(0);
    EXPECT_EQ(barracks.state, FunBuildInfo::idle);

    barracks.state = FunBuildInfo::placed;
    // An end an hour away keeps the construction from finishing during the test.
    barracks.updateTime = now + 3600;
    city->onEnterFrame(0);
    EXPECT_EQ(barracks.state, FunBuildInfo::appearing);
    // The building first appears; construction starts by itself when that is over.
    pass(3s);
    EXPECT_EQ(barracks.state, FunBuildInfo::constructing);

    barracks.state = FunBuildInfo::constructionCancelled;
    city->onEnterFrame(0);
    // The record is erased with the building, so the reference barracks must not be used from here
    // on.
    EXPECT_FALSE(GlobalData::shared()->buildingMap.contains(key));
    EXPECT_FALSE(city->getFunBuildById(key));
    EXPECT_EQ(city->findCanBuildTile(34), 34);
}

TEST_F(City, ASecondTapOnABuildingOnlyClosesItsRing)
{
    const Point place = city->getTileCenterPos(400000000);
    city->onMoveToPos(place.x, place.y - 0.16f * height, 6, 0, 0.7f, false);
    // Worked out anew for each tap, because the camera may have moved since the last one.
    const auto tower = [&]
    { return city->convertToWorldSpace(city->onGetSceenPt(place.x, place.y - 0.16f * height)); };
    // 0 is the castle's slot and stands for a selection; -1 stands for none. The taps therefore
    // select, close and select again.
    for (const int selected : {0, -1, 0})
    {
        touch(tower());
        pass(1500ms); // the camera may move
        picture("city-ring");
        EXPECT_EQ(city->getCurTouchBuildId(), 0);
        EXPECT_EQ(city->getLastTouchBuildId(), selected);
    }
    touch(tower());
    pass(100ms);
    // The first tap has closed the ring and left -1. If this one counted, it would select the
    // castle again and give 0.
    touch(tower()); // too soon
    EXPECT_EQ(city->getLastTouchBuildId(), -1);
}

TEST_F(City, TheWallStandsRoundTheBuildingsAndTakesTaps)
{
    pass(500ms);
    // A second wall, apart from the one in the city, so that its parts can be counted on empty
    // nodes.
    auto* wall = WallBuild::create();
    Node* layer = Node::create();
    Node* back = Node::create();
    Node* front = Node::create();
    wall->setNamePos(10, 20, layer, back, front, 0);
    EXPECT_GT(back->getChildrenCount(), 0);
    EXPECT_GT(front->getChildrenCount(), back->getChildrenCount());
    wall->onBuildDelete();
    // The parts hang on nodes that do not belong to the wall, so deleting it has to take them off
    // there.
    for (const Node* shared : {layer, back, front})
        EXPECT_EQ(shared->getChildrenCount(), 0);

    city->onMoveToPos(2300, 680, 6, 0, 0.7f, false);
    touch(city->convertToWorldSpace(city->onGetSceenPt(2300, 680)));
    // The wall is on slot 1.
    EXPECT_EQ(city->getLastTouchBuildId(), 1);
}

TEST_F(City, ATappedBuildingShowsItsButtons)
{
    FunBuild* castle = city->getFunBuildById(400000000);
    ASSERT_TRUE(castle);
    // The handler is called directly, so the result does not depend on where the camera stands.
    castle->onClickThis();
    pass(1s);
    picture("CityButtons");
    EXPECT_TRUE(city->isShowBtnView(400000000));
}

TEST_F(City, LeadsToABuildingOrToWhereItCanBeBuiltAndPointsAtIt)
{
    // The hand is known only by its z-order, 2090, among the children of the city's layers. If
    // that order changes, the assertion below fails.
    Node* hand = nullptr;
    for (Node* layer : city->getChildren())
        for (Node* child : layer->getChildren())
            if (child->getZOrder() == 2090)
                hand = child;
    ASSERT_TRUE(hand);
    // Lists by slot what may be built there, separated by semicolons. 424000 may go on 33 or 36,
    // but the farm occupies 33, so the search has to end at 36.
    FunBuildController::getInstance()->m_positionBuildings = {{33, "424000"}, {36, "413000;424000"}};
    struct Case
    {
        int id, slot;
    };
    // The id may be a building's full key, the item id of something built, the item id of
    // something yet to be built, or a bare slot.
    for (const Case& c : {Case{423000034, 34}, Case{423000, 34}, Case{424000, 36}, Case{33, 33}})
    {
        // Each case starts far from its target, so the camera has to travel.
        city->onMoveToPos(600, 600, 1, 0, 0.7f, false);
        city->onMoveToBuildAndPlay(c.id, true, 0, 0);
        EXPECT_TRUE(hand->isVisible()) << c.id;
        pass(1500ms);
        const Point centre = city->getTileCenterPos(c.slot) - Point(0, 0.16f * height);
        const Point place = shown(centre.x, centre.y);
        // The target need not be in the middle, but must keep a tenth of the window from each
        // edge.
        EXPECT_TRUE(Rect(0.1f, 0.1f, 0.8f, 0.8f).containsPoint(place))
            << c.id << ": " << place.x << ", " << place.y;
        EXPECT_NEAR(hand->getPositionX(), centre.x, 100) << c.id;
        picture("city-hand");
        pass(4s);
        EXPECT_FALSE(hand->isVisible()) << c.id;
    }
    city->onMoveToBuildAndPlay(499000, true, 0, 0); // neither built nor to be built
    EXPECT_FALSE(hand->isVisible());
}

TEST_F(City, WhatABuildingYieldsFliesToTheResources)
{
    SceneController::getInstance()->addGUI();
    UIComponent* hud = UIComponent::getInstance();
    // The first batch under the collecting node holds the flying icons; it is kept, and only its
    // children are counted.
    const SpriteBatch* icons = nullptr;
    for (Node* child : hud->m_collectNode->getChildren())
        if (!icons)
            icons = dynamic_cast<SpriteBatch*>(child);
    ASSERT_TRUE(icons);
    struct Case
    {
        int key, value, mode, count;
    };
    // A larger yield sends more icons: 150 gives 2, 450 gives 4 and 5000 gives 10. In mode -2 the
    // barracks send none, and neither does slot 50, which has no building.
    for (const Case& c :
         {Case{415000033, 150, -2, 2}, Case{415000033, 450, 0, 4}, Case{423000034, 5000, 0, 10},
          Case{423000034, 5000, -2, 0}, Case{415000050, 5000, -2, 0}})
    {
        const int others = hud->m_collectNode->getChildrenCount();
        city->onFlyOutPut(c.key, c.value, c.mode);
        EXPECT_EQ(icons->getChildrenCount(), c.count) << c.key;
        pass(700ms);
        picture("city-yield" + std::to_string(c.count));
        pass(7s);
        EXPECT_EQ(icons->getChildrenCount(), 0) << c.key;
        // Whatever else the flight added to the node must be gone too, not only the icons.
        EXPECT_EQ(hud->m_collectNode->getChildrenCount(), others) << c.key;
    }

    FunBuildInfo& farm = building(415000033);
    // The farm's level is worth 70 and oldExp is 0, so the player's power has to grow by exactly
    // 70.
    farm.powers[farm.level] = 70;
    farm.oldExp = 0;
    const double before = GlobalData::shared()->playerInfo.buildingPower;
    city->flyBall(415000033, 0, false);
    // Checked right after the call: the power counts at once, not when the effect lands.
    EXPECT_EQ(GlobalData::shared()->playerInfo.buildingPower, before + 70);
    EXPECT_EQ(hud->m_flyEffectKind, 2);
    SceneController::getInstance()->removeGUI();
}
