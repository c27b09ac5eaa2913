/*
 * Tests the panels for building and upgrading: what they show, when their buttons work and which
 * orders reach the server. SetUp() lays out a small city in GlobalData and FunBuildController, and
 * builder() rewrites entries of the queue map, so a test can change resources or builders while a
 * panel is open. To order something, a test presses a button, answers the question on top, lets a
 * frame pass and then looks into server.sent(), whose requests add up during the whole test.
 */
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/NumberLists.h"
#include "controller/FunBuildController.h"
#include "controller/ToolController.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "kit/Figure.h"
#include "kit/Game.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "view/popup/buildings/BuildCreateView.h"
#include "view/popup/buildings/BuildCreateViewCell.h"
#include "view/popup/buildings/BuildUpgradeView.h"
#include "view/popup/buildings/UnlockItemInfoView.h"
#include "view/popup/dialogs/ConfirmDialogView.h"
#include "view/popup/dialogs/YesNoDialog.h"

namespace
{
// A key is type * 1000 + place: the farm 415000 at place 33 becomes 415000033.
constexpr int castleKey = 400000000;
constexpr int farmKey = 415000033;
constexpr int slot = 40; // a free one among the fields
// The dots take further buildings, each of which has to bring its own leading comma.
constexpr const char* castleAnd =
    R"({"building": [{"itemId": 400000, "pos": 0, "level": 5, "uuid": "castle"}...]})";

/** A city with a castle, a farm and a builder who is free. */
class BuildPanels : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        global()->playerInfo.gold = 5000;
        global()->maxBuildingLevel = 30;
        global()->goldTimeFactors = {{"k1", 60}, {"k2", 50}};
        global()->goldResourceFactors[0] = {{"k1", 1000000}};
        global()->goldResourceFactors[1] = {{"k1", 1}, {"k2", 1}, {"k3", 0}};
        global()->goldResourceFactors[3] = {{"k1", 1}, {"k2", 1}};
        // The farm below needs 100 wood and 2000 food, so wood is enough from the start and food
        // is short by 1000.
        global()->resourceInfo.wood = global()->resourceInfo.food = 1000;
        city()->m_rentTime = 2 * day;
        city()->m_rentGold = 250;
        city()->retDataFromServer(serverData(R"({"building": [
            {"itemId": 400000, "pos": 0, "level": 5, "uuid": "castle", "time": 600, "building": "419000;6"},
            {"itemId": 415000, "pos": 33, "level": 3, "uuid": "farm", "time": 600, "wood": 100, "food": 2000,
             "para1": 3600, "para2": 9000, "nextLevelParas": "4200,12000"}]})"));
        global()->queueMap.clear();
        builder(1, 0, 0);
    }

    static constexpr int day = 86400;
    static GlobalData* global() { return GlobalData::shared(); }
    static FunBuildController* city() { return FunBuildController::getInstance(); }
    /** Hired until then and busy until then, in seconds from now; 0 is for good, and free. */
    static void builder(int qid, int hired, int busy)
    {
        QueueInfo& queue = global()->queueMap[qid];
        queue.qid = qid;
        queue.type = 0;
        // A negative number gives a moment in the past, which makes a builder who has already
        // left.
        queue.endTime = hired ? worldTime() + hired : 0;
        queue.updateTime = busy ? worldTime() + busy : 0;
        // A busy builder is put on the castle; a test that wants him elsewhere has to set the key
        // afterwards.
        queue.key = busy ? std::to_string(castleKey) : "";
    }
    std::vector<UpgradeCell*> rows(Node* view)
    {
        std::vector<UpgradeCell*> rows;
        // The rows sit in the container of a ScrollView that is the first child of m_infoList. A
        // child that is no UpgradeCell would come back as null.
        auto* list = dynamic_cast<ScrollView*>(node(view, "m_infoList")->getChildren().at(0));
        for (Node* row : list->getContainer()->getChildren())
            rows.push_back(dynamic_cast<UpgradeCell*>(row));
        return rows;
    }
};
} // namespace

TEST_F(BuildPanels, AnUpgradeShowsItsNeedsAndFollowsTheResources)
{
    auto* view = openPanel<BuildUpgradeView>(farmKey, 0);
    ASSERT_EQ(rows(view).size(), 2u); // food and wood
    EXPECT_FALSE(rows(view)[0]->m_isOk);
    EXPECT_TRUE(rows(view)[1]->m_isOk);
    EXPECT_EQ(text(view, "m_para1Num"), "3600");
    EXPECT_EQ(text(view, "m_next2Num"), "12000");
    EXPECT_EQ(view->getGuideNode(415000), node(view, "m_upBtn"));
    const int price = figureIn(text(view, "m_inBtnGoldNum"));
    // Keeps the old row alive. Otherwise a rebuilt list could get a new cell at the same address,
    // and the comparison would pass by chance.
    const CCSafeObject<UpgradeCell> row = rows(view)[0];
    post(ResourceInfo::resourcesUpdate);
    EXPECT_EQ(rows(view)[0], row.getObject()) << "the list stays where the player has scrolled it";

    // Nothing is posted this time: the panel has to notice the food by itself as time passes.
    global()->resourceInfo.food = 2000;
    pass(2s);
    EXPECT_TRUE(rows(view)[0]->m_isOk);
    EXPECT_LT(figureIn(text(view, "m_inBtnGoldNum")), price);
}

TEST_F(BuildPanels, ABuildingThatIsMissingHoldsTheUpgradeBack)
{
    CCLoadSprite::doResourceByImperialIndex(1, true); // as the city does
    auto* view = openPanel<BuildUpgradeView>(castleKey, 0);
    // The castle asks for a 419000, which the city lacks. Gold can't stand in for a building, so
    // the instant button is off too and the guide has nothing to point at.
    EXPECT_FALSE(isEnabled(view, "m_upBtn"));
    EXPECT_FALSE(isEnabled(view, "m_instantBtn"));
    EXPECT_EQ(view->getGuideNode(castleKey), nullptr);
}

TEST_F(BuildPanels, GoldFinishesAtOnceAndAsksOnlyOnceADay)
{
    press(openPanel<BuildUpgradeView>(farmKey, 0), "onInstantClick");
    press(top<YesNoDialog>(), "keyPressedBtnOk");
    frame();
    ASSERT_EQ(server.sent("build.upgrade").size(), 1u);
    // Gold 1 orders the work finished at once, while 2 is sent when gold makes up for missing
    // resources.
    EXPECT_EQ(server.sent("build.upgrade")[0]["gold"], "1");
    EXPECT_EQ(popups(), 0);

    // The Yes to the upgrade doesn't count for new buildings: the first creation asks once more,
    // the second goes without a question.
    auto* view = openPanel<BuildCreateView>(slot);
    tap(view, "m_rightBtn");
    touch(node(view, "m_imeBuildBtn"));
    press(top<YesNoDialog>(), "keyPressedBtnOk");
    frame();
    ASSERT_EQ(server.sent("build.create").size(), 1u);
    EXPECT_EQ(server.sent("build.create")[0]["pos"], "40");

    touch(node(openPanel<BuildCreateView>(slot + 1), "m_imeBuildBtn"));
    frame();
    EXPECT_EQ(server.sent("build.create").size(), 2u);
}

TEST_F(BuildPanels, TheButtonsShowWhatTheNewPageCostsHoweverLongAFrameTakes)
{
    // Two seconds take about 100, 7 or 3 frames here, so the turning of the page is cut into very
    // different steps, and the buttons have to end up right after each.
    for (const float seconds : {0.02f, 0.3f, 0.8f})
    {
        auto* view = openPanel<BuildCreateView>(9); // behind the wall
        const std::string first = text(view, "m_cdTime");
        touch(node(view, "m_rightBtn"));
        for (float passed = 0; passed < 2; passed += seconds)
            Director::shared()->mainLoop(seconds);
        const std::string shown = text(view, "m_cdTime");
        EXPECT_NE(shown, first) << seconds;
        touch(node(view, "m_imeBuildBtn")); // which reckons anew
        EXPECT_EQ(text(view, "m_cdTime"), shown) << seconds;
        closeAll();
    }
}

TEST_F(BuildPanels, AStartNeedsABuilderWithTheTime)
{
    global()->resourceInfo.food = 2000;
    // The farm takes 600 seconds: a builder hired for another 100 can't finish it, one hired for a
    // day can. If the second one is gone or leaves too soon, the Yes rents him for the 2 days set
    // above, 172800 seconds. If both are at work there is nobody to rent.
    const struct
    {
        const char* builders;
        int hired; // the second one: until then, in seconds from now
        bool secondIsFree;
        int upgrades;
        const char* rentTime; // what a Yes asks the server for
    } cases[] = {
        {"the second one has left", -100, true, 0, "172800"},
        {"the second one leaves too soon", 100, true, 0, "172800"},
        {"both are busy", day, false, 0, ""},
        {"the second one has the time", day, true, 1, ""},
    };
    builder(1, 0, 3600);
    for (const auto& each : cases)
    {
        const size_t rented = server.sent("queue.rent").size();
        builder(1102, each.hired, each.secondIsFree ? 0 : 1800);
        // Where a rent is expected, the panel is opened and answered twice. The second Yes comes
        // before the server has replied and must not rent again.
        for (int tap = 0; tap < (*each.rentTime ? 2 : 1); ++tap) // the second one before the answer
        {
            press(openPanel<BuildUpgradeView>(farmKey, 0), "onCreateOrUpClick");
            if (!each.upgrades)
                press(top<YesNoDialog>(), "keyPressedBtnOk");
            frame();
        }
        // Counted over all cases so far, so the one that upgrades has to stay last.
        EXPECT_EQ(server.sent("build.upgrade").size(), static_cast<size_t>(each.upgrades)) << each.builders;
        const auto rents = server.sent("queue.rent");
        ASSERT_EQ(rents.size() - rented, *each.rentTime ? 1u : 0u) << each.builders;
        if (*each.rentTime)
            EXPECT_EQ(rents.back()["rentTime"], each.rentTime) << each.builders;
        // The next case may expect a rent of its own, so the order still unanswered must not hold
        // it back.
        giveUp();
        closeAll();
    }
}

TEST_F(BuildPanels, GoldMakesUpForWhatIsMissing)
{
    press(openPanel<BuildUpgradeView>(farmKey, 0), "onCreateOrUpClick");
    press(top<ConfirmDialogView>(), "keyPressedBtnOk");
    frame();
    ASSERT_EQ(server.sent("build.upgrade").size(), 1u);
    EXPECT_EQ(server.sent("build.upgrade")[0]["gold"], "2");
    EXPECT_EQ(popups(), 0);
}

TEST_F(BuildPanels, NobodyPaysMoreThanTheQuestionShowed)
{
    const auto areStolen = [](int food)
    {
        global()->resourceInfo.food -= food;
        post(ResourceInfo::resourcesUpdate);
    };
    auto* view = openPanel<BuildUpgradeView>(farmKey, 0);
    touch(node(view, "m_upBtn"));
    const std::string agreed = text(top<ConfirmDialogView>(), "m_useGoldTxt");
    // The missing food grows from 1000 to 1600 and the price with it, so the Yes to the old price
    // no longer holds: nothing is sent, and a new question names the higher one.
    areStolen(600);
    const int instant = figureIn(text(view, "m_inBtnGoldNum"));
    touch(node(top<ConfirmDialogView>(), "m_btnOk"));
    frame();
    EXPECT_TRUE(server.sent("build.upgrade").empty());
    ASSERT_TRUE(top<ConfirmDialogView>()) << "he is asked again";
    EXPECT_GT(figureIn(text(top(), "m_useGoldTxt")), figureIn(agreed));
    touch(node(top(), "m_btnCancel"));

    // This question follows the theft while it is open, so the new price is on view before the
    // Yes.
    touch(node(view, "m_instantBtn"));
    areStolen(300);
    pass(1s);
    EXPECT_GT(figureIn(text(top<YesNoDialog>(), "m_goldNum")), instant);
    // The question was about the step from level 3 to 4. With the farm at 4, the same Yes would
    // pay for the next step, so it must send nothing.
    global()->buildingMap[farmKey].level++; // an earlier order whose answer was lost
    sayYes(0s);
    frame();
    EXPECT_TRUE(server.sent("build.upgrade").empty());
}

TEST_F(BuildPanels, WhoIsAskedNoMorePaysNoMoreThanTheButtonShows)
{
    touch(node(openPanel<BuildCreateView>(slot), "m_imeBuildBtn"));
    press(top<YesNoDialog>(), "keyPressedBtnOk");
    frame();
    ASSERT_EQ(server.sent("build.create").size(), 1u);

    auto* view = openPanel<BuildCreateView>(slot + 1);
    const int price = figureIn(text(view, "m_costGold"));
    global()->resourceInfo.wood = global()->resourceInfo.food = 0; // stolen
    post(ResourceInfo::resourcesUpdate);
    // The button still shows the old price, which is now too low. The first touch therefore only
    // brings the price up to date, and the second, made at the price shown, sends the order.
    EXPECT_EQ(figureIn(text(view, "m_costGold")), price);
    touch(node(view, "m_imeBuildBtn"));
    frame();
    EXPECT_EQ(server.sent("build.create").size(), 1u);
    const int risen = figureIn(text(view, "m_costGold"));
    EXPECT_GT(risen, price);
    touch(node(view, "m_imeBuildBtn"));
    frame();
    ASSERT_EQ(server.sent("build.create").size(), 2u);
    EXPECT_EQ(popups(), 0);
}

TEST_F(BuildPanels, ASlotOffersWhatTheCityHasTooFewOf)
{
    global()->queueMap.clear();
    auto* view = openPanel<BuildCreateView>(slot);
    const int offered = view->numberOfCellsInTableView(nullptr);
    // With five farms more, on places 26 to 30, the city has its fill of them. One type drops out
    // of the choice, so it gets shorter by exactly one.
    std::string farms;
    for (int i = 26; i < 31; ++i)
        farms += json(R"(, {"itemId": 415000, "level": 1, "uuid": "f", "pos": ?})", i);
    city()->retDataFromServer(serverData(json(castleAnd, farms)));
    EXPECT_EQ(openPanel<BuildCreateView>(slot)->numberOfCellsInTableView(nullptr), offered - 1);
}

TEST_F(BuildPanels, ALotForWhichTheCityHasEveryBuildingOffersNone)
{
    std::string others;
    // Raised before use, so the buildings stand from place 2 on and leave the castle's 0 alone.
    int lot = 1;
    for (const int type : numbersOf(city()->getBuildByPos(20)))
        others += json(R"(, {"itemId": ?, "level": 1, "uuid": "b", "pos": ?})", type, ++lot);
    city()->retDataFromServer(serverData(json(castleAnd, others)));
    auto* view = openPanel<BuildCreateView>(20);
    EXPECT_EQ(view->numberOfCellsInTableView(nullptr), 0);
    // With no building to choose, a touch must bring neither an order nor a question, and the
    // panel stays open.
    for (const char* button : {"m_buildBtn", "m_imeBuildBtn"})
        touch(node(view, button));
    frame();
    EXPECT_TRUE(server.sent("build.create").empty());
    EXPECT_EQ(popups(), 1);
}

TEST_F(BuildPanels, ATapOnWhatALevelOpensTellsMore)
{
    city()->getFunbuildById(castleKey).level = 1;
    auto* view = openPanel<BuildUpgradeView>(castleKey, 0);
    auto* strip = dynamic_cast<ScrollView*>(node(view, "m_iconList")->getChildren().at(0));
    const Point first = strip->getContainer()->getChildren().at(0)->convertToWorldSpace({90, 60});
    // A drag of 20 points must not count as a tap on the picture it starts from; the plain touch
    // after it does.
    drag(first, first + Point(20, 0));
    EXPECT_EQ(popups(), 1);
    touch(first);
    auto* tip = top<UnlockItemInfoView>();
    ASSERT_TRUE(tip);
    EXPECT_EQ(text(tip, "m_nameLabel"), "Academy");
    touch({320, 568}); // on its frame
    EXPECT_EQ(popups(), 2);
    touch({320, 100});
    EXPECT_EQ(popups(), 1);
}

TEST_F(BuildPanels, ABusyBuilderIsHurriedFromHisRow)
{
    FunBuildInfo& castle = city()->getFunbuildById(castleKey);
    castle.state = FunBuildInfo::upgrading;
    castle.updateTime = worldTime() + 3600;
    builder(1, 0, 3600);
    auto* view = openPanel<BuildUpgradeView>(farmKey, 0);
    UpgradeCell* row = rows(view).back();
    EXPECT_FALSE(row->m_isOk);
    // The first 16 characters are the fixed part; the time left, which changes, is cut off.
    EXPECT_EQ(text(row, "m_nameLabel").substr(0, 16), "Upgrading Castle");
    touch(node(row, "m_touchBtn"));
    press(top<YesNoDialog>(), "keyPressedBtnOk");
    frame();
    EXPECT_EQ(server.sent("queue.ccd").size(), 1u);
    // Food and wood remain: the builder's row goes once he has been hurried.
    EXPECT_EQ(rows(view).size(), 2u);
}

TEST_F(BuildPanels, AFingerThatScrollsOrTurnsPagesPressesNothing)
{
    const auto swipe = [this](Node* part, const Point& way)
    {
        const Point middle = middleOf(part);
        // Passes through the middle of the part, so {0, 12} makes a drag of 24 points.
        drag(middle - way, middle + way);
        pass(1s);
    };
    builder(1, 0, 3600);
    swipe(node(rows(openPanel<BuildUpgradeView>(farmKey, 0)).back(), "m_touchBtn"), {0, 12});
    EXPECT_EQ(popups(), 1);

    // Empty stores and the busy builder bring out the buttons that the finger slides over below.
    global()->resourceInfo.wood = global()->resourceInfo.food = 0;
    auto* view = openPanel<BuildCreateView>(slot);
    for (const int page : {0, 1})
    {
        Node* shown = findDownwards<BuildCreateViewCell>(view).at(0);
        for (Node* part : {node(shown, "m_getBtn"), node(findIn<UpgradeCell>(shown), "m_touchBtn")})
            swipe(part, {-20, 0});
        ASSERT_EQ(top(), view) << page;
        tap(view, "m_rightBtn");
    }
}

TEST_F(BuildPanels, TheLastMinutesOfABusyBuilderAreFreeInHisRowWithoutABuff)
{
    FunBuildInfo& castle = city()->getFunbuildById(castleKey);
    castle.state = FunBuildInfo::upgrading;
    // The 240 seconds left are within the 300 that are free, so the question names no price and
    // the order carries isGold 0.
    castle.updateTime = worldTime() + 240;
    builder(1, 0, 240);
    global()->freeSpeedUpTime = 300;
    touch(node(rows(openPanel<BuildUpgradeView>(farmKey, 0)).back(), "m_touchBtn"));
    EXPECT_EQ(text(top<YesNoDialog>(), "m_goldNum"), "");
    press(top<YesNoDialog>(), "keyPressedBtnOk");
    frame();
    ASSERT_EQ(server.sent("queue.ccd").size(), 1u);
    EXPECT_EQ(server.sent("queue.ccd")[0]["isGold"], "0");
}

TEST_F(BuildPanels, TheQuestionOfABusyBuilderTellsHowLongAHiredOneStays)
{
    // Two seconds into 7200 the label reads about 01:59:58; the last digit is left out, so a
    // second more or less doesn't matter. With 0 he stays for good, and the label is empty.
    for (const int hired : {7200, 0})
    {
        builder(1, hired, 3600);
        press(openPanel<BuildUpgradeView>(farmKey, 0), "onCreateOrUpClick");
        pass(2s);
        EXPECT_EQ(text(top<YesNoDialog>(), "m_timeLabel").empty(), hired == 0);
        if (hired)
            EXPECT_THAT(text(top<YesNoDialog>(), "m_timeLabel"), testing::HasSubstr("01:59:5"));
        closeAll();
    }
}

TEST_F(BuildPanels, ABusyBuildersRowTellsWhatAlliesHelpHasLeft)
{
    builder(1, 0, 3600);
    UpgradeCell* row = rows(openPanel<BuildUpgradeView>(farmKey, 0)).back();
    // 3600 less 600 leaves 50 minutes. After two more seconds the row that is already open has to
    // read about 00:49:58.
    global()->queueMap[1].updateTime -= 600;
    pass(2s);
    EXPECT_THAT(text(row, "m_nameLabel"), testing::HasSubstr("00:49:5"));
}

TEST_F(BuildPanels, AYesForAWorkThatHasEndedPaysForNoOther)
{
    for (const int key : {castleKey, farmKey})
    {
        city()->getFunbuildById(key).state = FunBuildInfo::upgrading;
        city()->getFunbuildById(key).updateTime = worldTime() + 3600;
    }
    builder(1, 0, 60);
    builder(1102, 0, 3600);
    global()->queueMap[1102].key = std::to_string(farmKey);
    auto* view = openPanel<BuildUpgradeView>(farmKey, 0);
    touch(node(rows(view).back(), "m_touchBtn"));
    auto* question = top<YesNoDialog>();
    // The work on the castle ends while the question is open. The Yes must not pass over to the
    // builder who is still busy with the farm.
    builder(1, 0, 0);
    press(question, "keyPressedBtnOk");
    frame();
    EXPECT_TRUE(server.sent("queue.ccd").empty());
    EXPECT_EQ(popups(), 1);
}

TEST_F(BuildPanels, ABuilderWhoCantBeHiredIsNotOffered)
{
    builder(1, 0, 3600);
    builder(1102, -100, 0);
    // With a rent time of 0 nobody can be hired, and the Yes sends no rent. The requests add up
    // over both rounds, so the 0 has to come first.
    for (const int unit : {0, 3600})
    {
        city()->m_rentTime = unit;
        press(openPanel<BuildUpgradeView>(farmKey, 0), "onCreateOrUpClick");
        press(top<YesNoDialog>(), "keyPressedBtnOk");
        frame();
        EXPECT_EQ(server.sent("queue.rent").size(), unit ? 1u : 0u);
        closeAll();
    }
}
