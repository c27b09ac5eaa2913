/*
 * Drives the whole display of city and world through the messages, calls and touches that it
 * reacts to, then reads its nodes, the requests it sent and the values it stored. The fixture
 * works on `hud`, the display that is alive at the moment. Model data is written directly, so a
 * test has to post the matching message or call the matching update before it looks. Tables of
 * rows run many cases through one display, which is why some loops first bring it back to a known
 * state.
 */
#include "kit/Hud.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCFloatingText.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCModelLayerColor.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/EnemyInfoController.h"
#include "controller/QuestController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/text/SystemLabel.h"
#include "kit/Find.h"
#include "kit/Listener.h"
#include "kit/OnTablet.h"
#include "kit/ServerData.h"
#include "model/EnemyInfo.h"
#include "view/popup/hud/UIComponentOldTitle.h"

#include <gmock/gmock.h>

class Hud : public HudGame
{
protected:
    // Only sets the scene's number and sends the message of a change; the scene itself isn't
    // built, so what is tested is the display's answer to the message.
    void goTo(int scene)
    {
        SceneController::getInstance()->currentSceneId = scene;
        post(PopupViewController::sceneChanged);
    }
    // Lets a frame pass before it counts, so requests that go out with that frame are included.
    // The count covers the whole test so far: compare it with an earlier one.
    int sentCount(const char* key)
    {
        frame();
        return static_cast<int>(server.sent(key).size());
    }
};

// Walks the tree depth first and adds each floating text with its x position, in the order of the
// nodes. It takes the first child of such a text to be its label, so a change to how
// CCFloatingText is built must be followed here.
static void collectFloating(Node* node, std::vector<std::pair<std::string, float>>& texts)
{
    for (Node* child : node->getChildren())
    {
        if (dynamic_cast<CCFloatingText*>(child))
            texts.emplace_back(static_cast<CCLabelQJ*>(child->getChildren().front())->getString(),
                               child->getPositionX());
        collectFloating(child, texts);
    }
}

TEST_F(Hud, LooksLikeADisplayInEachOfItsPlaces)
{
    player().gold = 1234567890;
    player().vipPoints = 5000;
    player().armyPower = 1234567890;
    ResourceInfo& resources = GlobalData::shared()->resourceInfo;
    resources.wood = resources.food = resources.iron = resources.stone = 999900000;
    // The amounts went straight into the model, so these three calls are what brings them onto the
    // display.
    hud->refreshInit(nullptr);
    hud->updateResStatus();
    hud->setUserData();
    pass(3s);
    picture("HudCity");
    goTo(SceneController::sceneWorld);
    closeAll();
    // The world is entered a second time after closeAll(), so that popups from the first arrival
    // don't lie over the picture.
    goTo(SceneController::sceneWorld);
    pass(1s);
    picture("HudWorld");
    goTo(SceneController::sceneCity);
    hud->setPopupTitleName("The Alliance of the Northern Kings", {255, 207, 143});
    for (const int mode : {0, 3, 4, 6, 7, 10, 11})
    {
        hud->showPopupView(mode);
        frame();
        picture("HudMode" + std::to_string(mode));
    }
}

TEST_F(Hud, EachKindOfPanelGetsItsOwnParts)
{
    const struct
    {
        int mode;
        bool title, returnButton, name, resources, bars, gold, mails;
    } rows[] = {{0, true, true, true, false, false, false, false},
                {1, true, true, false, false, false, false, false},
                {2, false, false, false, false, true, false, false},
                {3, true, true, true, false, false, false, true},
                {4, true, true, true, false, false, true, false},
                {5, false, false, false, false, false, false, false},
                {6, true, true, true, true, false, true, false},
                {7, true, true, false, true, false, true, false}};
    for (const auto& row : rows)
    {
        // Takes the display out of the panel of the row before. The check that the egg's tip is
        // back makes sure that the next one really sees the panel hide it.
        post(PopupViewController::sceneChanged);
        EXPECT_TRUE(isNodeVisible(hud->m_dragonGetTipsNode));
        hud->showPopupView(row.mode);
        EXPECT_EQ(isNodeVisible(hud->m_dragonGetTipsNode), row.bars) << "the egg's tip lies on the panel";
        // The order here must be that of the flags in the rows, because the matcher compares place
        // by place.
        const bool shown[] = {hud->m_uiTitle->isVisible(),         hud->m_popupReturnBtn->isVisible(),
                              hud->m_popupTitleName->isVisible(),  hud->m_UserNode->isVisible(),
                              hud->m_mainControlNode->isVisible(), hud->m_goldNewNode->isVisible(),
                              hud->m_mailBtnsNode->isVisible()};
        EXPECT_THAT(shown, testing::ElementsAre(row.title, row.returnButton, row.name, row.resources,
                                                row.bars, row.gold, row.mails))
            << "mode " << row.mode;
    }
    // Reading a mail keeps the box's bars and changes only the way back.
    hud->showPopupView(11);
    EXPECT_TRUE(hud->m_mailReturn->isVisible());
    EXPECT_FALSE(hud->m_popupReturnBtn->isVisible());
}

using HudOnTablet = OnTablet<Hud>;

TEST_F(HudOnTablet, TheTitleComesBackAfterThePanelThatHasNone)
{
    constexpr int merchant = 7;
    // The separate title bar is looked up in the display after a panel was shown without the HD
    // view. Mode 7 hides its name, and mode 0 has to show it again on the same bar.
    CCCommonUtils::setIsHDViewPort(false);
    hud->showPopupView(merchant);
    auto* bar = findIn<UIComponentOldTitle>(hud);
    ASSERT_TRUE(bar);
    EXPECT_FALSE(bar->m_popupTitleName->isVisible());
    hud->showPopupView(0);
    EXPECT_TRUE(bar->m_popupTitleName->isVisible());

    constexpr int mailBox = 3;
    // From here on the HD view is used, where the mail buttons must be visible in the display
    // itself.
    CCCommonUtils::setIsHDViewPort(true);
    hud->showPopupView(mailBox);
    hud->resetMailBtns();
    EXPECT_TRUE(isNodeVisible(hud->m_delMailOpBtn)) << "the bar of pads is hidden now";
}

TEST_F(Hud, TheBarsLeaveForASceneChangeAndComeBack)
{
    const Point up = hud->m_upNode->getPosition();
    hud->UIMove(false);
    // Called twice on purpose: the bars must end up 200 higher, not 400, or the way back would
    // miss the old place.
    hud->UIMove(false);
    EXPECT_EQ(hud->m_upNode->getPositionY(), up.y + 200);
    hud->UIMove(true);
    pass(400ms);
    EXPECT_EQ(hud->m_upNode->getPosition(), up);
}

TEST_F(Hud, ResourceChangesFloatFromTheirNumbers)
{
    pass(3s);
    ResourceInfo& resources = GlobalData::shared()->resourceInfo;
    const auto floating = [&]
    {
        std::vector<std::pair<std::string, float>> texts;
        collectFloating(hud, texts);
        return texts;
    };
    resources.wood += 120;
    resources.food -= 30;
    // Two of the four amounts have changed, so two texts are expected: the differences to what was
    // shown before, with their signs, wood first.
    post(ResourceInfo::resourcesUpdate);
    const auto texts = floating();
    ASSERT_EQ(texts.size(), 2u);
    EXPECT_EQ(texts[0].first, "+120");
    EXPECT_EQ(texts[1].first, "-30");
    EXPECT_GT(texts[0].second, texts[1].second) << "the wood is to the right of the food";

    // Time for the first two texts to go, as the list must be empty below.
    pass(3s);
    hud->showPopupView(0);
    resources.wood += 5;
    post(ResourceInfo::resourcesUpdate);
    EXPECT_TRUE(floating().empty()) << "a panel covers the numbers";
}

TEST_F(Hud, AsksForTheNextLevelAFewTimesOnly)
{
    player().maxExp = 1000;
    player().exp = 1500;
    // The experience of 1500 stays above the 1000 that the level needs, since no reply raises the
    // level. Each of the six updates could therefore ask, yet the requests stop at four.
    for (int i = 0; i < 6; ++i)
        hud->setUserData();
    EXPECT_EQ(sentCount("user.lv"), 4);
}

TEST_F(Hud, ShowsWhichQuestToWorkOn)
{
    QuestController* quests = QuestController::getInstance();
    quests->initQuest(serverData(R"({"task": [{"id": 2100103, "state": 0, "num": 8}]})")->getArray("task"));
    QuestInfo* quest = quests->getRecommendQuestNew();
    ASSERT_TRUE(quest);
    // Setting up may already have sent this request, so the counts below are relative to this one.
    const int before = sentCount("user.update.taskId");
    post(QuestController::questStateUpdate);
    ASSERT_EQ(sentCount("user.update.taskId"), before + 1);
    EXPECT_EQ(server.sent("user.update.taskId").back()["taskId"], quest->id);
    EXPECT_EQ(hud->m_questNameNode->getChildrenCount(), 1);
    // Holds on to the quest until the end of the test, also when the controller lets go of it
    // after the reward.
    const CCSafeObject<QuestInfo> kept = quest;
    quest->state = 1;
    post(QuestController::questStateUpdate);
    EXPECT_EQ(hud->m_questNameNode->getChildrenCount(), 2) << "its name and the way to the reward";
    EXPECT_FALSE(hud->m_questTipBG->isVisible()) << "the line itself tells of it";
    const Listener flights({"playTaskOutPut"});
    // Two quick taps and one six seconds later, with no reply in between: the request and the
    // flight of the reward must each happen once.
    hud->onClickTarget(nullptr, 0);
    hud->onClickTarget(nullptr, 0);
    pass(6s);
    hud->onClickTarget(nullptr, 0);
    EXPECT_EQ(sentCount("task.reward.get"), 1);
    EXPECT_THAT(flights.heard, testing::SizeIs(1)) << "a tap before the reply flies no second reward";
    EXPECT_EQ(sentCount("user.update.taskId"), before + 1);
    quests->getRewardSuccessHandle(quest->id);
    EXPECT_EQ(hud->m_questNameNode->getChildrenCount(), 0);
    EXPECT_FALSE(hud->m_TaskBubble->getChildByTag(1000)) << "its sign goes with it";
}

TEST_F(Hud, TakesTheTouchesOnWhatItShows)
{
    // Begins and ends the touch, whether it was taken or not, so nothing of it is left for the
    // next question.
    const auto takes = [&](const Point& place)
    {
        Touch finger(0, place);
        const bool taken = hud->ccTouchBegan(&finger, nullptr);
        hud->ccTouchEnded(&finger, nullptr);
        return taken;
    };
    const auto middle = [](Node* node)
    {
        const Rect box = node->boundingBox();
        // A bounding box is given in the parent's coordinates, so the parent has to convert its
        // middle to the screen.
        return node->getParent()->convertToWorldSpace(
            {box.origin.x + box.size.width / 2, box.origin.y + box.size.height / 2});
    };
    const Point wood = middle(hud->m_woodBarNode);
    EXPECT_FALSE(takes({320, 600})) << "the city below";
    hud->showUIQuestNode(true);
    hud->m_taskBar->setVisible(false);
    EXPECT_FALSE(takes(middle(hud->m_questBG))) << "no quest is shown";
    EXPECT_FALSE(takes(middle(hud->m_randPackNode))) << "no pack is on offer";
    hud->m_taskBar->setVisible(true);
    EXPECT_TRUE(takes(middle(hud->m_questBG)));
    // Half the bar's height leads from its middle to its lower edge, and 6 more to just outside
    // it.
    EXPECT_FALSE(takes(middle(hud->m_taskBar) - Point(0, hud->m_taskBar->getContentSize().height / 2 + 6)))
        << "a sign of the city just below";
    // Done by hand instead of with takes(), because the children must be counted while the finger
    // is still down.
    Touch finger(0, wood);
    EXPECT_TRUE(hud->ccTouchBegan(&finger, nullptr));
    const int withGlow = hud->m_woodBarNode->getChildrenCount();
    finger.moveTo(wood + Point(31, 0));
    hud->ccTouchEnded(&finger, nullptr);
    EXPECT_EQ(hud->m_woodBarNode->getChildrenCount(), withGlow - 1) << "the glow goes with the finger";

    hud->showPopupView(0);
    EXPECT_FALSE(takes(wood)) << "hidden";
    // Shows the bars again; otherwise the next check would pass because of the panel and not
    // because the display is invisible.
    post(PopupViewController::sceneChanged);
    hud->setVisible(false);
    EXPECT_FALSE(takes(wood));
    hud->setVisible(true);
}

TEST_F(Hud, LetsNoTouchThroughItsBars)
{
    const Size window = Director::shared()->getWinSize();
    int touches = 0;
    CCModelLayerColor* city = CCModelLayerColor::create();
    city->setContentSize(window);
    city->setTouchPriority(2);
    city->setTouchFunction([&](Touch*) { ++touches; });
    // Lies behind the display and counts what gets through to it. The first touch proves that it
    // can be reached at all; the two in the gaps of the bars must then leave the count at 1.
    scene()->addChild(city, -1);
    touch({320, 600});
    EXPECT_EQ(touches, 1);
    touch({300, window.height - 64}); // between the power and the resources
    touch({112, 20});                 // between the globe and the chat
    EXPECT_EQ(touches, 1);
}

TEST_F(Hud, ASwipeOverTheChatLineChangesTheChannel)
{
    const auto swipe = [&](float way)
    {
        const Point start = hud->m_chatBG->getParent()->convertToWorldSpace(hud->m_chatBG->getPosition());
        Touch finger(0, start);
        EXPECT_TRUE(hud->ccTouchBegan(&finger, nullptr));
        finger.moveTo(start + Point(way, 0));
        hud->ccTouchEnded(&finger, nullptr);
    };
    // With an alliance set, 25 to the left shows the alliance's icon and 25 to the right the
    // country's again, which is channel 0.
    player().setAllianceId("a1");
    swipe(-25);
    EXPECT_TRUE(hud->m_allianceIcon->isVisible());
    EXPECT_FALSE(hud->m_countryIcon->isVisible());
    swipe(25);
    EXPECT_TRUE(hud->m_countryIcon->isVisible());
    EXPECT_EQ(ChatServiceGlintbox::m_channelType, 0);
}

TEST_F(Hud, WarnsOfZombiesShortlyBeforeTheyCome)
{
    UserDefaults* defaults = UserDefaults::shared();
    EnemyInfo zombies;
    zombies.type = 9;
    const struct
    {
        int secondsLeft;
        const char* before;
        const char* after;
        const char* won;
    } rows[] = {{30, "1", "1", "0"}, {10, "1", "0", "1"}, {10, "0", "0", "0"}, {0, "1", "0", "0"}};
    // "ZombieAttack" is the armed warning. With 30 seconds left it stays armed; with 10 it is used
    // up and "ZombieAttackWin" becomes "1". The third row finds it used up already, so the "1"
    // from the row before must go back to "0". With no time left it is used up without a warning.
    for (const auto& row : rows)
    {
        defaults->setText("ZombieAttack", row.before);
        zombies.arrivalTime = worldTime() + row.secondsLeft;
        EnemyInfoController::getInstance()->m_enemyInfos = {zombies};
        hud->onEnterFrame(1);
        EXPECT_EQ(defaults->getText("ZombieAttack"), row.after) << row.secondsLeft;
        EXPECT_EQ(defaults->getText("ZombieAttackWin"), row.won) << row.secondsLeft;
    }
    // The list belongs to a shared controller, so the invented attack is taken out again.
    EnemyInfoController::getInstance()->m_enemyInfos.clear();
}

TEST_F(Hud, TheWorldIsIntroducedOnce)
{
    const std::string key = player().uid + "isFirstPop";
    goTo(SceneController::sceneWorld);
    EXPECT_EQ(UserDefaults::shared()->getInt(key), 1);
    EXPECT_TRUE(hud->m_tileCoordinateNode->isVisible());
    EXPECT_FALSE(hud->m_woodBarNode->isVisible());
    // A city that was built anew: this visit arms it again.
    WorldController::getInstance()->isGotoWorldPending = true;
    // The same player's entry goes from 1 back to 0, so a later visit counts as the first.
    goTo(SceneController::sceneWorld);
    EXPECT_EQ(UserDefaults::shared()->getInt(key), 0);
}

TEST_F(Hud, ANewOneStartsAfresh)
{
    hud->showResourceBar(true);
    // Removing the GUI ends the display that `hud` points to. After addGUI() the pointer has to be
    // fetched again before it is used.
    SceneController::getInstance()->removeGUI();
    EXPECT_FALSE(GlobalData::shared()->hudCreated);
    SceneController::getInstance()->addGUI();
    hud = UIComponent::getInstance();
    EXPECT_EQ(UIComponent::getInstance(), hud);
    EXPECT_TRUE(hud->m_otherPartNode->isVisible());
    EXPECT_TRUE(GlobalData::shared()->hudCreated);
    // Counted after the first exchange, so that the difference of one belongs to the second new
    // display alone.
    const int before = sentCount("req.randgift.info");
    SceneController::getInstance()->removeGUI();
    SceneController::getInstance()->addGUI();
    hud = UIComponent::getInstance();
    EXPECT_EQ(sentCount("req.randgift.info"), before + 1);
}
