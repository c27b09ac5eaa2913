/*
 * Checks what the HUD shows on its own account as time passes: the power that counts up, the list
 * below the head, pointing hands, marches, enemies, offers and the questions of the war between
 * servers. Tests change the models, post the message that tells of the change, and let time pass
 * before they read the nodes. Some steps leave the message out on purpose, to see whether the HUD
 * notices by itself or waits to be told. Values put into shared controllers are mostly taken back
 * at the end, since later tests meet the same instances.
 */
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJBMFont.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/ActivityController.h"
#include "controller/EnemyInfoController.h"
#include "controller/FunBuildController.h"
#include "controller/LotteryController.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "kit/Hud.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "model/ActivityEventObj.h"
#include "model/ArmyInfo.h"
#include "model/EnemyInfo.h"
#include "model/FunBuildInfo.h"
#include "model/GoldExchangeItem.h"
#include "model/QueueInfo.h"
#include "view/popup/army/WatchtowerView.h"
#include "view/popup/dialogs/YesNoDialog.h"

class HudNotices : public HudGame
{
protected:
    // Reads the figure from the label and not from the model, so a count in progress can be seen.
    // The commas must go first, because std::stod stops at the first one and would read "1,007" as
    // 1.
    double shownPower() const
    {
        std::string text = hud->m_power->getString();
        std::erase(text, ',');
        return std::stod(text);
    }
};

TEST_F(HudNotices, ThePowerCountsUpToItsNewTotal)
{
    // Lets a count from the start of the game run out, so that the label and the total agree
    // before differences are taken.
    pass(5s);
    const double before = player().getTotalPower();
    const auto shown = [&] { return shownPower() - before; };
    player().armyPower += 1000;
    post("msg_collect_soldier_add_power");
    pass(500ms);
    // Halfway means between 400 and 600 of the 1000 after half a second, so a count takes about
    // one second.
    const double half = shown();
    EXPECT_GT(half, 400);
    EXPECT_LT(half, 600);
    // The second gain arrives before the first is fully shown. The sum of 1007 shows that neither
    // is lost or counted twice.
    player().armyPower += 7; // while it counts
    post("msg_collect_soldier_add_power");
    pass(2s);
    EXPECT_EQ(shown(), 1007);

    player().armyPower += 30;
    post("msg_collect_soldier_add_power");
    pass(2s);
    EXPECT_GT(hud->m_power->getScaleX(), 1) << "a pulse ends where it is";

    // 1037 is the sum of the three gains, 1000 + 7 + 30, so the figure must be back at its start.
    // The 100 ms are too short for a count.
    player().armyPower -= 1037;
    post("msg_collect_soldier_add_power");
    pass(100ms);
    EXPECT_EQ(shown(), 0) << "a loss shows at once";
}

TEST_F(HudNotices, ThePowerNeverFallsBackToAnEarlierTotal)
{
    // The entry must exist before the push for army 107000 further down, which adds one soldier
    // and raises the army's power from 1000 to 1001.
    data().armyMap["107000"].isArmy = true;
    player().armyPower = 1000;
    hud->setUserData();
    pass(5s);
    // Takes 80 samples, 50 ms apart, which is 4 s and longer than a count. None may lie below the
    // figure at the call, and the last must equal the total. The ASSERT leaves this lambda alone,
    // so the test goes on with its next case.
    const auto expectNoLessThanNow = [&](const char* what)
    {
        const double least = shownPower();
        for (int i = 0; i < 80; ++i)
        {
            pass(50ms);
            ASSERT_GE(shownPower(), least) << what;
        }
        EXPECT_EQ(shownPower(), player().getTotalPower()) << what;
    };

    // Two gains overlap here: the push sets the lord's share, and the building's share follows
    // before that count has ended.
    push("player.info", R"({"playerPower": 60})");
    player().buildingPower += 84;
    post("msg_collect_soldier_add_power");
    expectNoLessThanNow("a building is ready while the lord's new level counts up");
    push("push.speed.army", R"({"armyId": 107000, "qid": 1, "type": 1, "num": 1, "remain": 5, "free": 45})");
    EXPECT_EQ(player().armyPower, 1001);
    expectNoLessThanNow("a soldier comes out after that");

    player().armyPower += 1000;
    post("msg_collect_soldier_add_power");
    // After 300 ms the count is still under way. The push then brings a number of battles won and
    // no power, which must not throw the figure back.
    pass(300ms);
    push("player.info", R"({"battleWin": 12})");
    expectNoLessThanNow("other news come while it counts");
}

TEST_F(HudNotices, TheListBelowTheHeadOpensAndCloses)
{
    pass(1s); // it closes itself first
    Node* bag = hud->m_downListBag;
    EXPECT_FALSE(bag->isVisible());
    press(hud, "onFaceClick");
    EXPECT_TRUE(bag->isVisible());
    // While the list moves, its entries have no settled place, so the lookup gives null until the
    // movement ends.
    EXPECT_EQ(hud->getNodeByIndex("UI_goods"), nullptr) << "still on its way";
    pass(1s);
    EXPECT_EQ(hud->getNodeByIndex("UI_goods"), hud->m_storeBG);
    const Point place = bag->getPosition();
    picture("HudList");
    // The list is already open. Asking for it again must not move it a second time, hence the
    // comparison of places.
    hud->showDownList();
    pass(1s);
    EXPECT_EQ(bag->getPosition(), place);
    press(hud, "onFaceClick");
    pass(1s);
    EXPECT_FALSE(bag->isVisible());
}

TEST_F(HudNotices, AHandPointsAtTheButtonThatIsMeant)
{
    pass(1s);            // the list folds at first
    hud->showDownList(); // the hand points at where the store's entry unfolds
    pass(1s);
    // The boxes are in world coordinates, and their order is that of the kinds below: 0 for the
    // alliance, 1 for the bag, 2 for the world. They are measured while the list is open, because
    // the bag's button lies elsewhere when it is folded.
    std::vector<Rect> buttons;
    for (const Button* button :
         {hud->m_allianceBtn.getObject(), hud->m_bagBtn.getObject(), hud->m_worldBtn.getObject()})
        buttons.emplace_back(button->convertToWorldSpace({}), button->getContentSize());
    hud->hideDownList();
    pass(1s);
    for (const int kind : {0, 1, 2})
    {
        hud->onMoveAndPlay(kind);
        const auto hands = spritesShownIn(hud, "UI_hand.png");
        ASSERT_EQ(hands.size(), 1U) << kind;
        const Point place = hands[0]->getParent()->convertToWorldSpace(hands[0]->getPosition());
        EXPECT_TRUE(buttons[kind].containsPoint(place)) << kind;
        pass(1s);
        picture("HudHand" + std::to_string(kind));
        // Together with the second above this makes 5.1 s, after which the hand is hidden. If it
        // stayed, the next kind would find two hands and fail the check for exactly one.
        pass(4100ms);
        EXPECT_FALSE(hands[0]->isVisible());
    }
}

TEST_F(HudNotices, TheQuestLineAndTheLotteryDrawTheEye)
{
    LotteryController::shared()->setOpenFlag(1);
    data().buildingMap[FunBuildController::mainCity * 1000].level = 5;
    post(PopupViewController::sceneChanged);
    hud->m_taskBar->setVisible(true);
    hud->addTaskBubble2(440, 70);
    hud->playQuestRect();
    pass(600ms);
    EXPECT_TRUE(hud->m_TaskBubble2->isVisible());
    picture("HudOffers");
    EXPECT_EQ(hud->getNodeByIndex("UI_target")->getContentSize().width, 495);
    // The flag belongs to a shared controller, so it is closed again for the tests that follow.
    LotteryController::shared()->setOpenFlag(0);
}

TEST_F(HudNotices, MarchesOnTheirWayHaveARow)
{
    const double now = WorldController::getInstance()->getTime();
    // Two of these five count. The third differs from the first only in its march type, and the
    // last has ended already, so each tries one reason to be left out.
    const struct
    {
        int qid, type, marchType;
        double end;
    } rows[] = {{2601, 5, 0, now + 60000},
                {2602, 16, 0, now + 60000},
                {2603, 5, 8, now + 60000},
                {2604, 4, 0, now + 60000},
                {2605, 27, 0, now - 1000}};
    for (const auto& row : rows)
    {
        QueueInfo queue;
        queue.qid = row.qid;
        queue.type = row.type;
        queue.updateTime = row.end;
        // The uuid ties the queue to its entry in marchInfo. Both must be in place before the
        // message, since the HUD counts when it hears it.
        queue.uuid = std::to_string(row.qid);
        data().queueMap[row.qid] = queue;
        WorldController::getInstance()->marchInfo[queue.uuid].marchType =
            static_cast<MarchMethodType>(row.marchType);
    }
    post("msg_queue_add");
    EXPECT_EQ(hud->getqueueCount(), 2);
    for (const auto& row : rows)
    {
        // Both maps are cleared by the same ids. The count of 0 then also shows that no row stays
        // behind.
        data().queueMap.erase(row.qid);
        WorldController::getInstance()->marchInfo.erase(std::to_string(row.qid));
    }
    post("msg_queue_remove");
    EXPECT_EQ(hud->getqueueCount(), 0);
}

TEST_F(HudNotices, ABuildingMoveAsksForBothPlacesAndCanBeGivenUp)
{
    // "-1" starts the move with no place chosen yet. Later the number of the chosen place is sent,
    // and the label must ask for something else.
    post(FunBuildController::moveBuild, "-1");
    pass(100ms);
    EXPECT_TRUE(hud->m_MoveBuildMsgNode->isVisible());
    picture("HudMoveBuilding");
    const std::string first = hud->m_moveBuildLabel->getString();
    // The controller's list is filled before the message, as the HUD may look there for the places
    // chosen so far.
    FunBuildController::getInstance()->m_movePositions = {12};
    post(FunBuildController::moveBuild, "12");
    EXPECT_NE(hud->m_moveBuildLabel->getString(), first);
    press(hud, "onCloseNodeClick");
    EXPECT_FALSE(hud->m_MoveBuildMsgNode->isVisible());

    // The second round leaves the move unfinished. A panel hides the request for a while, and the
    // change of scene must bring it back, because the move itself was not given up.
    post(FunBuildController::moveBuild, "-1");
    hud->showPopupView(0); // a panel covers the city, and the move goes on behind it
    EXPECT_FALSE(isNodeVisible(hud->m_MoveBuildMsgNode));
    post(PopupViewController::sceneChanged);
    EXPECT_TRUE(isNodeVisible(hud->m_MoveBuildMsgNode));
    hud->onCancelMoveBuild();
    // Leaves no chosen place behind in the shared controller.
    FunBuildController::getInstance()->m_movePositions.clear();
}

TEST_F(HudNotices, EnemiesOnTheirWayAreTold)
{
    EnemyInfoController* enemies = EnemyInfoController::getInstance();
    EnemyInfo enemy;
    enemy.arrivalTime = worldTime() + 600;
    // The list of enemies and the kind of alert are set together, and the message comes last. The
    // kind goes back to -1 when the list is emptied below. The watch sign and the helper take
    // turns: one is visible while the other is not.
    enemies->m_enemyInfos = {enemy};
    enemies->currentAlertKind = 0;
    post("enemy_info_change");
    pass(3s); // the edge glows
    EXPECT_TRUE(hud->m_watchNode->isVisible());
    EXPECT_FALSE(hud->m_helperNode->isVisible());
    EXPECT_EQ(hud->m_frameEffNode->getChildrenCount(), 1);
    picture("HudAttack");

    // Makes sure of the premise. With a tower standing, the touch would open it, and the checks
    // below would fail for another reason.
    ASSERT_EQ(FunBuildController::getInstance()->getMaxLvBuildByType(FunBuildController::watchTower), 0);
    touch(hud->m_watchNode->convertToWorldSpace({}));
    pass(500ms);
    EXPECT_EQ(takeHints(), "") << "without a tower";
    EXPECT_FALSE(top());

    enemies->m_enemyInfos.clear();
    enemies->currentAlertKind = -1;
    post("enemy_info_change");
    // A little more than one second is enough for the sign to go and for the glow to be taken out
    // of the frame.
    pass(1100ms);
    EXPECT_FALSE(hud->m_watchNode->isVisible());
    EXPECT_TRUE(hud->m_helperNode->isVisible());
    EXPECT_EQ(hud->m_frameEffNode->getChildrenCount(), 0);
}

TEST_F(HudNotices, TheSignOfMarchesOpensTheTowerWhoeverComes)
{
    // Buildings are keyed by their type times 1000 plus a number, and the itemId repeats the key.
    // Level 1 makes the tower count as built.
    constexpr int tower = FunBuildController::watchTower * 1000 + 5;
    FunBuildInfo& building = data().buildingMap[tower];
    building.itemId = tower;
    building.type = FunBuildController::watchTower;
    building.level = 1;
    constexpr int scout = 1;
    constexpr int trade = 3;
    for (const int type : {scout, trade})
    {
        EnemyInfo march;
        march.type = type;
        march.arrivalTime = worldTime() + 600;
        // No message is posted here, so the HUD has to find the march by itself within the 1.1 s
        // that follow.
        EnemyInfoController::getInstance()->m_enemyInfos = {march};
        pass(1100ms); // the sign comes
        touch(hud->m_watchNode->convertToWorldSpace({}));
        pass(500ms);
        EXPECT_TRUE(top<WatchtowerView>()) << type;
        closeAll(1s);
    }
    // The test above requires that there is no tower, so this one is taken down again.
    data().buildingMap.erase(tower);
}

TEST_F(HudNotices, OffersShowWhileTheyLast)
{
    GoldExchangeItem pack;
    pack.popup = 1;
    pack.popup_image = "sale";
    pack.end = worldTime() + 3600;
    // Puts one offer in place of all others, tells the HUD and returns whether the recharge and
    // the panic buying signs are visible, in that order. The pack is shared by reference, so its
    // last type, end and state remain after the call.
    const auto shows = [&](const char* type, int end, bool bought)
    {
        pack.type = type;
        pack.end = worldTime() + end;
        pack.bought = bought;
        data().goldExchangeItems = {{"1", pack}};
        post("GoldExchange.Change");
        return std::pair(hud->m_rechargeNode->isVisible(), hud->m_panicBuyingNode->isVisible());
    };
    const auto kept = data().goldExchangeItems;
    // Type "3" shows the first sign until it is bought or its time is over. Type "5" shows
    // neither, and type "6" shows the second even when bought.
    EXPECT_EQ(shows("3", 3600, false), std::pair(true, false));
    EXPECT_EQ(shows("3", 3600, true), std::pair(false, false));
    EXPECT_EQ(shows("3", -1, false), std::pair(false, false));
    EXPECT_EQ(shows("5", 3600, false), std::pair(false, false));
    EXPECT_EQ(shows("6", 3600, true), std::pair(false, true));

    // Both offers are of type "3" and unbought. This one ends after 2 s, while the pack keeps the
    // 3600 s from the last call.
    GoldExchangeItem sooner = pack;
    sooner.type = pack.type = "3";
    sooner.id = "1";
    pack.id = "2";
    pack.bought = sooner.bought = false;
    sooner.end = worldTime() + 2;
    sooner.popup = 9;
    data().goldExchangeItems = {{"1", sooner}, {"2", pack}};
    post("GoldExchange.Change");
    // After 5 s the first offer is over and its sign gone, although the other still runs. The next
    // message makes the HUD choose again and find it.
    pass(5s);
    EXPECT_FALSE(hud->m_rechargeNode->isVisible()) << "nobody has told of the other one";
    post("GoldExchange.Change");
    EXPECT_TRUE(hud->m_rechargeNode->isVisible());
    data().goldExchangeItems = kept;
}

TEST_F(HudNotices, TheWarBetweenServersAsksAtTheEndOfARound)
{
    ActivityController* events = ActivityController::getInstance();
    const CCSafeObject<ValueArray> kept = events->m_eventList;
    const CCSafeObject<ActivityEventObj> war = new ActivityEventObj();
    // The object starts with one reference from new, and the holder has added its own. Giving the
    // first one back leaves the holder and the list as owners.
    war->release(); // held by now
    war->type = 7;
    war->startTime = worldTime() - 7200;
    // 400 s are left of this round, and a tip is due every 200 s.
    war->endTime = worldTime() + 3600 + 400;
    events->m_eventList = ValueArray::create();
    events->m_eventList->add(war);
    data().crossKingdomFight = true;

    hud->crossServerTip();
    auto* question = top<YesNoDialog>();
    ASSERT_TRUE(question);
    pass(500ms);
    picture("HudNextRound");
    question->keypressedBtnOk(nullptr, 0);
    pass(500ms);
    EXPECT_EQ(server.sent("ckf.next.round").size(), 1u);
    closeAll();
    // 200 s left is again a moment when a tip is due, so the silence comes from the question
    // already asked and not from the clock.
    war->endTime = worldTime() + 3600 + 200;
    hud->crossServerTip();
    EXPECT_FALSE(top()) << "not again in this round";

    // With this mark the same call asks the player to leave instead of offering the next round.
    events->m_ckfNeedLeave = 1;
    hud->crossServerTip();
    // Held by a counted reference, because its button is pressed after the dialog has been closed,
    // when the views may no longer keep it alive.
    const CCSafeObject<YesNoDialog> order = top<YesNoDialog>();
    ASSERT_TRUE(order);
    closeAll(3s); // as a look at another app does
    EXPECT_TRUE(server.sent("ckf.leave").empty()) << "he has not said so";
    EXPECT_FALSE(top()) << "he is asked once";
    order->keypressedBtnOk(nullptr, 0);
    pass(500ms);
    EXPECT_EQ(server.sent("ckf.leave").size(), 1u);
    events->m_ckfNeedLeave = 0;
    data().crossKingdomFight = false;
    events->m_eventList = kept;
}

TEST_F(HudNotices, TheEndOfTheWarWaitsForThePlayersWordUnlessItsQuestionIsGone)
{
    // A reference to the controller's own field, so each check below sees its present state and
    // not a copy from the start.
    const auto& waits = ActivityController::getInstance()->m_ckfLeaveData;
    post(ActivityController::leaveCkfServer, serverData(R"({"uid": "7"})"));
    pass(3s);
    EXPECT_TRUE(top<YesNoDialog>());
    EXPECT_TRUE(waits) << "he still reads";
    // The question goes away without an answer. The data it waited with must then be dropped, or
    // the end of the war would stay pending.
    closeAll(2s); // as a look at another app does
    EXPECT_FALSE(waits);
}

TEST_F(HudNotices, ThePlayerLeavesTheWarWhenWhatClosedItsQuestionIsDone)
{
    post(ActivityController::leaveCkfServer,
         serverData(R"({"uid": "7", "serverInfo": {"ip": "127.0.0.1", "zone": "z", "port": 1}})"));
    ASSERT_TRUE(top<YesNoDialog>());
    // The reference points into the player's data and stands for what a purchase still holds when
    // it closes the panels. If leaving the war cleared the data at once, the id would not survive.
    GoldExchangeItem& pack = data().goldExchangeItems["9001"];
    pack.id = "9001";
    closeAll(); // as a purchase does, which goes on
    post("msg_show_city_fire");
    EXPECT_EQ(pack.id, "9001");
    // The scene is still the city right after closing and after one more message. The change to
    // the loading scene happens within the next 100 ms, once the caller has finished its work.
    EXPECT_EQ(SceneController::getInstance()->currentSceneId, SceneController::sceneCity);
    pass(100ms);
    EXPECT_EQ(SceneController::getInstance()->currentSceneId, SceneController::sceneLoading);
}
