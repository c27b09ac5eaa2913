/*
 * Places the city's special buildings on four bare layers and checks their pictures, signs,
 * bubbles and taps against the state of the controllers behind them. A case sets up that state,
 * calls place(), then taps the building, posts a notice or lets time pass, and searches the layers
 * or the open popups for the result. What a building shows is spread over the layers handed to it,
 * so the cases mostly look there and not at the building's own children. The state lives in
 * singletons that outlast a case, which is why the fixture purges controllers and some cases put
 * switches back themselves.
 */
#include "Ext/CCBatchNode.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/ActivityController.h"
#include "controller/FriendsController.h"
#include "controller/FunBuildController.h"
#include "controller/GoldExchangeController.h"
#include "controller/InvitedFriendsListController.h"
#include "controller/PopupViewController.h"
#include "controller/PortActController.h"
#include "controller/SceneController.h"
#include "controller/SocialController.h"
#include "controller/ToolController.h"
#include "controller/TrainDragonController.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "engine/input/Touch.h"
#include "engine/node/Scene.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "model/GlobalData.h"
#include "model/MonthCardInfo.h"
#include "scene/cropscene/SpeBuild.h"
#include "scene/cropscene/SpeBuildState.h"
#include "view/popup/DailyActive/DailyActiveView.h"
#include "view/popup/DailyActive/Training1View.h"
#include "view/popup/alliance/AllianceIntroTip.h"
#include "view/popup/army/NewTroopsView.h"
#include "view/popup/friends/FriendsView.h"

#include <algorithm>

namespace
{
constexpr int woods = 9981; // a zone for castles from level 5 on

/** Special buildings and zones on layers as the city has them. */
class SpecialBuildings : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        CCLoadSprite::loadResourceBySceneId(SceneController::sceneCity);
        GlobalData::shared()->buildingPicStyle = 2;
        // Level 4 is one short of what the woods need, so a zone starts closed unless a case
        // raises the castle.
        castleAt(4);
        // Pictures of buildings and locks go into batch nodes; the ground and the effects hold
        // mixed nodes such as anchors, buttons and bubbles, and are plain ones.
        for (Node** layer : {&m_ground, &m_buildings, &m_locks, &m_effects})
        {
            *layer = layer == &m_ground || layer == &m_effects ? Node::create() : CCBatchNode::create();
            scene()->addChild(*layer);
        }
    }
    void TearDown() override
    {
        GlobalData::shared()->monthCards.clear();
        Game::TearDown();
        // The controllers are purged after Game::TearDown(), so that code which it still runs
        // finds their data. Left alone, they would hand their dragons, castle level and merchant
        // state to the next case.
        FunBuildController::purgeData();
        ToolController::purgeData();
        PortActController::purgeData();
        TrainDragonController::purgeData();
    }

    // Goes through the parser for server data, so a level set here arrives as it would at log-in.
    // A further call for the same castle changes its level, as the zone case does from 4 to 5.
    static void castleAt(int level)
    {
        FunBuildController::getInstance()->retDataFromServer(serverData(
            json(R"({"building": [{"itemId": 400000, "pos": 0, "uuid": "castle", "level": ?}]})", level)));
    }
    // Adds the dragon or resets the one that is there. The result refers to the entry in the
    // controller's map, so a caller can change it in place, but must not keep it once the map is
    // cleared.
    static TrainDragonInfo& hasDragon()
    {
        TrainDragonInfo& dragon = TrainDragonController::getInstance()->m_dragonMap["d"];
        dragon.uuid = "d";
        dragon.level = 1;
        dragon.itemid = 5030000;
        return dragon;
    }
    // The position is given twice for a reason: the anchor moves the building itself, while
    // setNamePos() needs the numbers for the pictures that it puts on the other layers, which do
    // not lie under that anchor. The node tree owns the building, so the pointer lasts as long as
    // its anchor stays on the ground layer.
    SpeBuild* place(int id, int x = 200, int y = 500)
    {
        SpeBuild* building = SpeBuild::create(id);
        Node* anchor = Node::create();
        anchor->setPosition(static_cast<float>(x), static_cast<float>(y));
        anchor->addChild(building);
        m_ground->addChild(anchor);
        building->setNamePos(x, y, m_effects, m_locks, m_buildings, 7, nullptr);
        return building;
    }
    /** The city hands a building the taps that it claims. */
    bool tap(SpeBuild* building)
    {
        // Aims at the middle of the building, which requires that its width and height are already
        // set.
        Touch finger(0, building->convertToWorldSpace(Point(static_cast<float>(building->m_width) / 2,
                                                            static_cast<float>(building->m_height) / 2)));
        const bool isMine = building->ccTouchBegan(&finger);
        if (isMine)
            building->ccTouchEnded(&finger);
        // Buildings react to a tap with a short delay, so without this wait a check for a popup
        // would come too early.
        pass(150ms);
        return isMine;
    }
    /** For how many of the next seconds the node shows. */
    int secondsShown(const std::function<bool()>& isShown, int seconds)
    {
        // The state is read once at the end of each second; what blinks in between goes unnoticed.
        int shown = 0;
        for (int i = 0; i < seconds; ++i)
        {
            pass(1s);
            shown += isShown();
        }
        return shown;
    }

    Node* m_ground = nullptr;
    Node* m_buildings = nullptr;
    Node* m_locks = nullptr;
    Node* m_effects = nullptr;
};

TEST_F(SpecialBuildings, LookLikeOnesAndTakeTheirPicturesAlong)
{
    castleAt(6);
    hasDragon();
    std::vector<SpeBuild*> all;
    int number = 0;
    for (const int id : {SpeBuild::militaryFlag, SpeBuild::eventHall, SpeBuild::tavern,
                         SpeBuild::constructionNotice, SpeBuild::merchant, SpeBuild::brotherhood,
                         SpeBuild::tent, SpeBuild::worldTaskBoard, SpeBuild::monthCardBuilding,
                         SpeBuild::titans, SpeBuild::dragonTraining, SpeBuild::mailbox, SpeBuild::goldMine})
    {
        // Each building gets a fresh batch, so that the count below proves pictures of its own and
        // not those of its predecessors.
        m_buildings = CCBatchNode::create(); // the tavern moves its own
        scene()->addChild(m_buildings);
        // Sets them out in rows of three, 210 apart: number 4 comes to x = 10 + 1 * 210 = 220 and
        // y = 40 + 1 * 210 = 250.
        all.push_back(place(id, 10 + number % 3 * 210, 40 + number / 3 * 210));
        ++number;
        EXPECT_GT(m_buildings->getChildrenCount(), 0) << id;
        EXPECT_GT(all.back()->m_width, 0) << id;
    }
    pass(2s);
    picture("SpecialBuildings");
    for (SpeBuild* building : all)
        building->onBuildDelete();
    EXPECT_TRUE(findAll<Sprite>(m_effects).empty());
    // m_buildings is by now the batch of the last building placed, the gold mine, while the
    // effects layer checked above was shared by all of them.
    EXPECT_EQ(m_buildings->getChildrenCount(), 0);
}

TEST_F(SpecialBuildings, AZoneShowsThatItCanBeOpenedFromItsLevelOn)
{
    SpeBuild* closed = place(woods, 60, 600);
    EXPECT_FALSE(closed->canUnlock());
    EXPECT_EQ(m_effects->getChildren().size(), 7u); // its own nodes, and smoke
    // A closed zone claims the tap, so nothing behind it reacts, yet it opens no popup.
    EXPECT_TRUE(tap(closed));
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0);

    castleAt(5);
    SpeBuild* ready = place(woods, 60, 300);
    EXPECT_TRUE(ready->canUnlock());
    EXPECT_EQ(m_locks->getChildrenCount(), 1) << "the new lock takes the old one's place";
    pass(1s);
    picture("Zones");
    // Playing the unlocking takes the lock away at once; the time after it lets the rest of the
    // effect run before the zone is tapped.
    ready->onPlayUnlock();
    EXPECT_EQ(m_locks->getChildrenCount(), 0);
    pass(500ms);
    tap(ready);
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0);
}

TEST_F(SpecialBuildings, TheTentShowsTheGiftOfTheDayUntilItIsTaken)
{
    // Set before place(), so that the tent finds a gift waiting when it is built.
    PortActController::getInstance()->m_newPlayerSignIn = 0;
    place(SpeBuild::tent);
    const auto hasSign = [this]
    {
        const auto* sign = findIn<Button>(m_effects);
        // A missing button and one hidden by itself or by a parent both count as no sign.
        return sign && sign->isVisibleInTree();
    };
    EXPECT_TRUE(hasSign());
    post(PortActController::newPlayerReward);
    EXPECT_FALSE(hasSign());
}

TEST_F(SpecialBuildings, TheFlagOpensTheTroopsOnce)
{
    SpeBuild* flag = place(SpeBuild::militaryFlag);
    EXPECT_TRUE(tap(flag));
    // The second tap comes only 150 ms after the first and must not stack another popup on the one
    // that is opening.
    tap(flag); // too soon
    EXPECT_TRUE(top<NewTroopsView>());
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 1);
}

TEST_F(SpecialBuildings, TheMerchantIsAnnouncedOnceAndLeavesNoStallBehind)
{
    castleAt(6);
    ToolController* tools = ToolController::getInstance();
    // Hidden pictures may stay in the batch, so the visible ones are counted instead of the
    // children.
    const auto shownPictures = [this] {
        return std::ranges::count_if(m_buildings->getChildren(),
                                     [](Node* node) { return node->isVisible(); });
    };
    struct Case
    {
        int before, after, tips;
        bool isThere;
    };
    // State 0 is a new arrival: it is announced with one tip and becomes 1. State 1 was announced
    // before and gets no tip. In state 2 the merchant is gone, and neither he nor a picture of his
    // stall may be visible.
    for (const Case& c : {Case{0, 1, 1, true}, Case{1, 1, 0, true}, Case{2, 2, 0, false}})
    {
        tools->setMerchante_state(c.before);
        SpeBuild* merchant = place(SpeBuild::merchant);
        EXPECT_EQ(tools->getMerchante_state(), c.after);
        EXPECT_EQ(findAll<AllianceIntroTip>(m_effects).size(), static_cast<size_t>(c.tips)) << c.before;
        EXPECT_EQ(merchant->isVisible(), c.isThere);
        EXPECT_EQ(shownPictures() > 0, c.isThere) << c.before;
        // The rounds share their layers, so a tip or picture left behind here would be counted in
        // the next one.
        merchant->onBuildDelete();
    }
}

TEST_F(SpecialBuildings, TheTavernInvitesToTheTrialNowAndThen)
{
    ActivityController::getInstance()->m_trialOpen = true;
    SpeBuild* tavern = place(SpeBuild::tavern);
    const auto bubble = [this]() -> Node*
    {
        // The bubble has no name or type to search for; its very high z-order tells it from the
        // other effects.
        const auto& nodes = m_effects->getChildren();
        const auto shown = std::ranges::find_if(
            nodes, [](Node* node) { return node->getZOrder() == 100000000 && node->isVisible(); });
        return shown == nodes.end() ? nullptr : *shown;
    };
    const auto isShown = [&] { return bubble() != nullptr; };
    EXPECT_EQ(secondsShown(isShown, 1), 0);
    // Two spans of 36 seconds in a row each contain 5 seconds with the bubble, so it returns at a
    // steady pace and does not merely show once.
    EXPECT_EQ(secondsShown(isShown, 36), 5);
    EXPECT_EQ(secondsShown(isShown, 36), 5);

    await(isShown);
    // This point lies above the bubble's origin. The touch still goes to the tavern, which has to
    // tell a hit on its bubble, for the trial, from one on its walls, for the daily tasks.
    Touch finger(0, bubble()->convertToWorldSpace({0, 110}));
    ASSERT_TRUE(tavern->ccTouchBegan(&finger));
    tavern->ccTouchEnded(&finger);
    pass(150ms);
    EXPECT_TRUE(top<Training1View>());
    closeAll(300ms);
    tap(tavern);
    EXPECT_TRUE(top<DailyActiveView>());
    // TearDown() here does not purge this controller, so an open trial would be passed on to later
    // cases.
    ActivityController::getInstance()->m_trialOpen = false;
}

TEST_F(SpecialBuildings, AMineThatCannotBeEmptiedLeavesTheTrialItsTurn)
{
    SocialController* mine = SocialController::getInstance();
    // As many miners as the mine can have, so there would be something to collect if the account
    // were logged in.
    mine->miner = mine->xml_miner = 5;
    UserDefaults::shared()->setText("facebookUserID",
                                    "100200300"); // linked, but not logged in on this device
    ActivityController::getInstance()->m_trialOpen = true;
    place(SpeBuild::tavern);
    // Counts the seconds in which the trial's picture is visible. Alone, at 5 seconds in 36, it
    // would reach 65 after 13 rounds, or 468 seconds, so fewer than 65 in 500 means that it shares
    // its time with the mine.
    const int invited =
        secondsShown([this] { return !spritesShownIn(m_effects, "training_enter.png").empty(); }, 500);
    EXPECT_GT(invited, 0);
    EXPECT_LT(invited, 65) << "the mine has its turns, too";
    ActivityController::getInstance()->m_trialOpen = false;
    mine->miner = mine->xml_miner = 0;
}

TEST_F(SpecialBuildings, TheMinesLockTellsGameMastersThatNoAccountIsLinked)
{
    GlobalData::shared()->playerInfo.gmFlag = 1;
    place(SpeBuild::goldMine);
    for (const std::string linked : {"", "100200300"}) // which has never logged in on this device
    {
        UserDefaults::shared()->setText("facebookUserID", linked);
        // No notice is posted: the mine has to look at the linked account again by itself within a
        // second.
        pass(1s);
        EXPECT_EQ(spritesShownIn(m_effects, "build_lock.png").empty(), !linked.empty()) << linked;
    }
}

TEST_F(SpecialBuildings, WhatThePlayerHasPaidForOpens)
{
    tap(place(SpeBuild::brotherhood));
    EXPECT_TRUE(top<FriendsView>());
    closeAll();
    tap(place(SpeBuild::dragonTraining));
    pass(1s);
    // This building changes the scene instead of opening a popup, so the scene's number is
    // checked, after a second for the change.
    EXPECT_EQ(SceneController::getInstance()->currentSceneId, SceneController::sceneDragonValley);
}

TEST_F(SpecialBuildings, TheDragonGroundAsksOnceForTheDragonOfAnOldPlayer)
{
    // The server's list keeps every request of the case, so only its growth tells whether this tap
    // has asked. Each call places a new building, which means that the memory of having asked
    // cannot lie in the building.
    const auto isAsked = [this]
    {
        const size_t before = server.sent("olduser.give.dragon").size();
        tap(place(SpeBuild::dragonTraining));
        return server.sent("olduser.give.dragon").size() > before;
    };
    hasDragon();
    EXPECT_FALSE(isAsked());
    TrainDragonController::getInstance()->m_dragonMap.clear();
    EXPECT_TRUE(isAsked());
    // The first request is still unanswered, and a second one must not join it.
    EXPECT_FALSE(isAsked());
    // A request that failed does not count as asked, so the next tap tries again.
    giveUp();
    EXPECT_TRUE(isAsked()) << "nobody has answered";
    // Even a refusal is an answer, and after it the question is not repeated.
    reply("olduser.give.dragon", R"({"ret": false})");
    EXPECT_FALSE(isAsked());
}

TEST_F(SpecialBuildings, FriendsHaveOneSignAtATime)
{
    place(SpeBuild::brotherhood);
    const auto signs = [this] { return findAll<Button>(m_effects).size(); };
    for (const auto& [up, down] :
         {std::pair(FriendsController::hasNewFriendApply, FriendsController::clearNewFriendApply),
          std::pair(InvitedFriendsListController::hasReward, InvitedFriendsListController::clearReward)})
    {
        // Whichever notice comes first, both are raised before the count, so two signs would show
        // up as 2. Either clearing notice then removes the single sign, although the other reason
        // was raised as well.
        post(up);
        post(FriendsController::hasNewFriendApply);
        post(InvitedFriendsListController::hasReward);
        EXPECT_EQ(signs(), 1u) << up;
        post(down);
        EXPECT_EQ(signs(), 0u) << down;
    }
}

TEST_F(SpecialBuildings, ADeadDragonCountsDownToItsReturn)
{
    // The time lies 5 seconds ahead and is set before the building exists. The bubble is absent at
    // first, there after 2 seconds and gone after 7.
    hasDragon().last_dead_time = serverTime() + 5;
    place(SpeBuild::dragonTraining);
    EXPECT_FALSE(findIn<SpeBuildState>(m_effects));
    pass(2s);
    auto* bubble = findIn<SpeBuildState>(m_effects);
    ASSERT_TRUE(bubble);
    picture("DragonBubble");
    pass(5s);
    EXPECT_FALSE(findIn<SpeBuildState>(m_effects));
}

TEST_F(SpecialBuildings, TheMonthCardsSignFollowsItsRewards)
{
    const auto has = [](const char* card)
    {
        // The map is emptied first, so the building sees exactly one card in the state under test.
        GlobalData::shared()->monthCards.clear();
        GlobalData::shared()->monthCards.emplace("1", MonthCardInfo(serverData(card)));
    };
    SpeBuild* building = place(SpeBuild::monthCardBuilding);
    // The sign is found by its place among the effects, so this relies on the order in which the
    // building adds its nodes. The pointer is kept because the same node is shown and hidden
    // throughout.
    const Node* sign = m_effects->getChildren()[1];
    const auto isShown = [&] { return sign->isVisible(); };
    has(R"({"itemId": "1", "available": 1, "count": 30, "times": 2})");
    building->updateMonthCardState();
    EXPECT_EQ(secondsShown(isShown, 6), 6) << "a reward waits";
    has(R"({"itemId": "1", "available": 0, "count": 30})");
    building->updateMonthCardState();
    // A card that can be bought shows its sign for 6 seconds in 18, a third of the time; a waiting
    // reward shows it without a break.
    EXPECT_EQ(secondsShown(isShown, 18), 6) << "to be bought";

    // The day ends in 3 seconds. For 2 seconds the accepted card stays quiet, and after 3 more the
    // sign is back without another call of updateMonthCardState().
    GlobalData::shared()->nextDayTime = serverTime() + 3;
    has(R"({"itemId": "1", "available": 1, "count": 30, "times": 2, "accepted": 1})");
    building->updateMonthCardState();
    EXPECT_EQ(secondsShown(isShown, 2), 0) << "taken today";
    pass(3s);
    EXPECT_TRUE(sign->isVisible()) << "the next day";
}

TEST_F(SpecialBuildings, TheShipPaysTheFirstCardThatHasAReward)
{
    PortActController::getInstance()->m_isValid = 1;
    auto& cards = GlobalData::shared()->monthCards;
    // Card a was accepted today, so the ship has to pass over it and claim card b.
    cards.emplace("a", MonthCardInfo(serverData(
                           R"({"itemId": "a", "available": 1, "count": 30, "times": 2, "accepted": 1})")));
    cards.emplace("b",
                  MonthCardInfo(serverData(R"({"itemId": "b", "available": 1, "count": 30, "times": 2})")));
    SpeBuild* ship = place(SpeBuild::monthCardShip);
    ship->updateShipState("");
    pass(1500ms); // it comes
    EXPECT_TRUE(tap(ship));
    pass(100ms);
    const auto sent = server.sent("mCard.reward");
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_EQ(sent[0]["itemId"], "b");

    // The claim fails, so card b still has its reward. The ship must therefore be back for a
    // second tap, and that tap must send a second claim.
    server.replies("mCard.reward", R"({"errorCode": "E100000"})");
    closeAll();
    post(GoldExchangeController::exchangeInfo); // the store has other packs
    pass(3s);
    EXPECT_TRUE(tap(ship)) << "it has left with the reward";
    pass(100ms);
    EXPECT_EQ(server.sent("mCard.reward").size(), 2u);
}
} // namespace
