/*
 * Drives the research panels by touch and compares what they show with what they send. One test
 * walks the whole way from the academy through tree, popup, queue and gold; the others start from
 * the small state that ResearchViews loads. Orders go out through ScienceController, answers come
 * in by reply, push or a direct call, and open panels must follow the changed state. Resources,
 * gold, building levels and the research queue are shared, so a step often depends on what an
 * earlier one left there.
 */
#include "Ext/CCCommonUtils.h"
#include "Net/LogInData.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/ScienceController.h"
#include "engine/control/ScrollView.h"
#include "engine/files/UserDefaults.h"
#include "engine/input/TouchDispatcher.h"
#include "kit/Figure.h"
#include "kit/Player.h"
#include "kit/Told.h"
#include "kit/WithArmy.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "view/popup/buildings/UpgradeCell.h"
#include "view/popup/dialogs/ConfirmCoinView.h"
#include "view/popup/dialogs/ConfirmDialogView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/items/UseResToolView.h"
#include "view/popup/research/ResearchRecords.h"
#include "view/popup/research/ScienceCell.h"
#include "view/popup/research/ScienceListView.h"
#include "view/popup/research/SciencePopupView.h"
#include "view/popup/research/ScienceView.h"

namespace
{
constexpr int academy = 403000003;
constexpr int economy = 229994;
constexpr int logging = 730000;
constexpr int farming = 730100;
constexpr int construction = 730200;
constexpr int architecture = 735400;
constexpr int herbLore = 750100;

// Collects the children of one type from the list inside a holder, in their order, and skips the
// others. The holder's first child must be a ScrollView, since the static_cast does not check it;
// without any child at(0) throws. The found nodes still belong to the list.
template <class T>
std::vector<T*> contentOf(Node* holder)
{
    std::vector<T*> found;
    for (Node* child : static_cast<ScrollView*>(holder->getChildren().at(0))->getContainer()->getChildren())
    {
        if (auto* fitting = dynamic_cast<T*>(child))
            found.push_back(fitting);
    }
    return found;
}

class ResearchViews : public WithArmy
{
protected:
    void SetUp() override
    {
        WithArmy::SetUp();
        // Logging can start as it stands: it costs 600 wood, exactly what is given below, and
        // needs the academy at 3 while it is at 5. Construction is still locked, because 730101
        // wants farming at 1.
        InitData::initScience(serverData(R"({"science": [
            {"itemId": 730000, "level": 2, "max_lv": 10, "time_research": 1000, "para2": "4|7", "nextPara2": "6",
             "research_need": "0;600|3;0|1", "building_condition": "403003"},
            {"itemId": 730100, "level": 0, "max_lv": 10},
            {"itemId": 730200, "level": 0, "max_lv": 10, "science_condition": "730002;730101"}]})"));
        global()->resourceInfo.wood = 600;
        build(academy, 0).level = 5;
    }

    // Orders logging and answers at once with a queue that ends after the given seconds; without
    // the answer no research would be running.
    void beginLogging(int seconds)
    {
        ScienceController::getInstance()->startResearchScience(logging, 0);
        reply("science.research", json(R"({"queue": ...})", job(QueueInfo::research, logging, seconds)));
    }
};
} // namespace

TEST_F(Player, ResearchesByTouchFromHisAcademy)
{
    // Fetches the tree from the top on each call, because panels open and close in between. The
    // tree must therefore be on top when this is called.
    const auto openCell = [this](int id)
    {
        tap(top<ScienceView>()->getGuideNode(id), "m_mainNode");
        return top<SciencePopupView>();
    };
    UIComponent* hud = UIComponent::getInstance();
    const int gold = GlobalData::shared()->playerInfo.gold;
    tapPlace(academy);
    tap(hud->getFunBuildBtnview(), "m_btn3");
    ASSERT_TRUE(top<ScienceView>());
    picture("tree");

    SciencePopupView* locked = openCell(construction);
    picture("locked");
    tap(locked, "m_upBtn");
    tap(locked, "m_instantBtn");
    // The popup is taken from the top again: it must still be there after both buttons of a locked
    // research were tapped.
    tap(top<SciencePopupView>(), "m_closeBtn");

    // What is lacking leads to the items, and back to the tree.
    const int wood = std::exchange(GlobalData::shared()->resourceInfo.wood, 0);
    tap(contentOf<UpgradeCell>(node(openCell(logging), "m_infoList")).at(0), "m_touchBtn");
    ASSERT_TRUE(top<UseResToolView>());
    picture("getMore");
    // One touch goes past the research popup straight to the tree.
    tap(hud, "m_popupReturnBtn");
    ASSERT_TRUE(top<ScienceView>());
    GlobalData::shared()->resourceInfo.wood = wood;

    SciencePopupView* ready = openCell(logging);
    picture("ready");
    tap(ready, "m_upBtn");
    pass(1s);
    picture("running");
    EXPECT_TRUE(node(top<ScienceView>()->getGuideNode(logging), "m_timershow")->isVisible());

    // The queue is taken, but gold needs none.
    tap(openCell(farming), "m_upBtn");
    picture("busy");
    // This is still the order for logging; the tap on farming sent none.
    EXPECT_EQ(server.sent("science.research").size(), 1u);
    tap(top<SciencePopupView>(), "m_instantBtn");
    sayYes();
    EXPECT_EQ(researchOf(farming).level, 1);
    EXPECT_LT(GlobalData::shared()->playerInfo.gold, gold);

    // Long enough for logging to end, which also frees the queue for construction.
    wait(130s);
    pass(2s);
    EXPECT_EQ(researchOf(logging).level, 1);
    // Locked at first, construction can start now that logging and farming are at level 1. The
    // popup is then opened once more, and for a running research the same m_upBtn speeds it up.
    tap(openCell(construction), "m_upBtn");
    SciencePopupView* running = openCell(construction);
    pass(4s); // the notices have gone
    picture("speedUp");
    // Without gold the yes must send nothing and lead to ConfirmCoinView. Closing that has to
    // uncover the same popup, so that the speed-up can be tried again once the gold is back.
    const int left = std::exchange(GlobalData::shared()->playerInfo.gold, 0);
    tap(running, "m_upBtn");
    sayYes();
    EXPECT_TRUE(server.sent("queue.ccd").empty());
    top<ConfirmCoinView>()->closeSelf();
    pass(1s);
    ASSERT_EQ(top(), running);
    GlobalData::shared()->playerInfo.gold = left;
    tap(running, "m_upBtn");
    sayYes();
    EXPECT_EQ(text(top<ScienceView>()->getGuideNode(construction), "m_lvLabel"), "1/10");
    pass(4s);
    picture("researched");

    // Tab 3 comes last because herbLore is looked up in its tree next, and the new tree further
    // down has to return to it.
    for (const std::string tab : {"2", "4", "3"})
    {
        tap(top<ScienceView>(), "m_touchNode" + tab);
        picture("tab" + tab);
    }
    EXPECT_FALSE(node(openCell(herbLore), "m_btnNode")->isVisible());
    picture("complete");
    touch(Point(320, 250)); // beside the small ground

    // Back from another panel the tree is a new one, of the category that was chosen last.
    const CCSafeObject<ScienceView> before = top<ScienceView>();
    openPanel<ScienceListView>(academy);
    tap(hud, "m_popupReturnBtn");
    EXPECT_NE(top<ScienceView>(), before.getObject());
    EXPECT_FALSE(node(top<ScienceView>()->getGuideNode(herbLore), "m_picNode")->getChildren().empty());
    tap(hud, "m_popupReturnBtn");
    EXPECT_EQ(popups(), 0);
}

TEST_F(ResearchViews, TheTreeWaitsForItsDataAndShowsEachResearchOnce)
{
    // With no state received the tree opens without cells.
    global()->scienceInfo.stateReceived = false;
    auto* tree = openPanel<ScienceView>(academy, economy);
    EXPECT_FALSE(tree->getGuideNode(logging));
    touch(node(tree, "m_touchNode1"));
    // Opening the tree and touching the tab may both ask for the data, so every request sent gets
    // an answer. A tree that added its cells again with each answer would hold more than 9.
    for (size_t i = 0; i < server.sent("science.data.init").size(); ++i)
        reply("science.data.init", R"({"science": [{"itemId": 730100}]})");
    EXPECT_EQ(contentOf<ScienceCell>(node(tree, "m_infoList")).size(), 9u);

    // Measured in world coordinates, since scrolling moves the list's container and not the cell's
    // own position within it. World y grows upwards, so a smaller value than the list's bottom
    // means out of sight.
    const auto lowEdge = [tree] { return tree->getGuideNode(architecture)->convertToWorldSpace({}).y; };
    const float listBottom = node(tree, "m_infoList")->getPositionY();
    EXPECT_LT(lowEdge(), listBottom);
    drag({320, 300}, {320, 700});
    // The list needs time to come to rest before the edge is measured.
    pass(2s);
    EXPECT_GE(lowEdge(), listBottom);

    tree->setAttentionTo(architecture);
    // The comparison below is exact, so the scrolling must have ended within these 300 ms.
    pass(300ms);
    picture("attention");
    EXPECT_EQ(lowEdge(), 980 - height / 2);
}

TEST_F(ResearchViews, ADragOpensNothingAndATapClearsTheMarkOfANewResearch)
{
    const std::string mark = "730100";
    // The research's id as text is the key of its mark: "1" shows the icon, and a tap sets it back
    // to an empty text.
    UserDefaults::shared()->setText(mark, "1");
    ScienceCell* cell = openPanel<ScienceView>(academy, economy)->getGuideNode(farming);
    EXPECT_TRUE(node(cell, "m_newIcon")->isVisible());
    const auto swipe = [&](float distance)
    {
        // Worked out anew for each swipe, as the one before may have moved the cell along with the
        // list.
        const Point from = cell->convertToWorldSpace({80, 100});
        drag(from, from + Point(0, distance));
    };
    // What counts as a tap ends between 19 and 21 points: 21 scrolls and opens nothing, 19 still
    // opens the popup.
    swipe(21);
    EXPECT_FALSE(dynamic_cast<SciencePopupView*>(top()));
    pass(2s);
    swipe(19);
    EXPECT_TRUE(top<SciencePopupView>());
    EXPECT_EQ(UserDefaults::shared()->getText(mark), "");
}

TEST_F(ResearchViews, GoldMakesUpForResourcesButNotForTheAcademy)
{
    // The 25 works as percent of extra speed: 1000 / 1.25 = 800 seconds, shown as 00:13:20 and
    // also the time that gold has to pay for.
    global()->effectValues[69] = 25;
    global()->resourceInfo.wood = 100;
    // One level short of the 3 that 403003 asks for. This alone turns both buttons off, though the
    // price in gold is still shown.
    build(academy, 0).level = 2;
    auto* popup = open<SciencePopupView>(logging);
    EXPECT_FALSE(isEnabled(popup, "m_upBtn") || isEnabled(popup, "m_instantBtn"));
    EXPECT_EQ(text(popup, "m_timeLabel"), "00:13:20");
    EXPECT_EQ(text(popup, "m_curNumLabel"), "4%");
    // Type 0 is wood: of the 600 needed 100 are there, which leaves 500 to buy.
    const int woodPrice = CCCommonUtils::getResGlodByType(0, 500);
    EXPECT_EQ(figureIn(text(popup, "m_inBtnGoldNum")), CCCommonUtils::getGoldByTime(800) + woodPrice);

    // A row's button gets its touch, although the popup claims them all.
    const auto rows = contentOf<UpgradeCell>(node(popup, "m_infoList"));
    ASSERT_EQ(rows.size(), 2u); // wood and the academy
    touch(node(rows[0], "m_touchBtn"));
    EXPECT_FALSE(dynamic_cast<SciencePopupView*>(top()));
}

TEST_F(ResearchViews, MissingResourcesArePaidOnlyAfterAYes)
{
    build(400000000, 0).level = 5; // a smaller city is sent to collect instead
    // With these factors 600 missing wood must cost more than 500, or the second question below
    // would have no reason to appear.
    global()->goldResourceFactors[0] = {{"k1", 1000000}};
    global()->goldResourceFactors[1] = {{"k1", 1}, {"k2", 1}, {"k3", 0}};
    global()->goldResourceFactors[3] = {{"k2", 0.1f}};
    global()->resourceInfo.wood = 100;
    touch(node(open<SciencePopupView>(logging), "m_upBtn"));
    ASSERT_TRUE(top<ConfirmDialogView>());
    EXPECT_TRUE(server.sent("science.research").empty());

    // The missing wood grows from 500 to 600 while the question is open, so a yes to the old price
    // must not count for the new one.
    global()->resourceInfo.wood = 0;
    post(LogInData::renewed);
    tap(top<ConfirmDialogView>(), "m_btnOk", 500ms);
    EXPECT_TRUE(server.sent("science.research").empty()) << "the price has risen: he is asked again";
    // Now the price is agreed but the gold is gone: the yes leads to ConfirmCoinView and again
    // sends nothing.
    const int gold = std::exchange(global()->playerInfo.gold, 0);
    tap(top<ConfirmDialogView>(), "m_btnOk", 500ms);
    EXPECT_TRUE(server.sent("science.research").empty());
    top<ConfirmCoinView>()->closeSelf();
    pass(500ms);
    global()->playerInfo.gold = gold;
    // The order starts over from the popup, question included. What is sent is the price of all
    // 600 wood, not that of the 500 first asked about.
    tap(top<SciencePopupView>(), "m_upBtn", 500ms);
    tap(top<ConfirmDialogView>(), "m_btnOk", 500ms);
    EXPECT_EQ(server.sent("science.research").at(0)["gold"],
              std::to_string(CCCommonUtils::getResGlodByType(0, 600)));
    EXPECT_EQ(popups(), 0);
}

TEST_F(ResearchViews, APopupOffersTheNextLevelWhenItsResearchEndsEarlyAndClosesWhenItRunsOut)
{
    beginLogging(600);
    auto* popup = open<SciencePopupView>(logging);
    EXPECT_FALSE(node(popup, "m_instantBtn")->isVisible());
    // The end arrives while the queue still has most of its 600 seconds to run. The open popup
    // must turn from the running research to the offer of the next level by itself.
    ScienceController::getInstance()->retFinishScience(serverData(R"({"itemId": 730000, "level": 3})"));
    EXPECT_EQ(text(popup, "m_barLabel"), "3/10");
    EXPECT_TRUE(node(popup, "m_instantBtn")->isVisible() && isEnabled(popup, "m_instantBtn"));
    EXPECT_EQ(node(popup, "m_infoNode")->getPosition(), node(popup, "m_instantBtn")->getPosition());
    EXPECT_GT(node(popup, "m_upBtn")->getPositionX(), 0);
    popup->closeSelf();

    beginLogging(3);
    // The research runs out during these 4 seconds, while the question about speeding it up may be
    // open.
    tap(open<SciencePopupView>(logging), "m_upBtn", 4s);
    // The question may have closed by itself. If it is still there, a yes must send no queue.ccd
    // for a research that is already over.
    if (auto* question = dynamic_cast<YesNoDialog*>(top()))
        touch(node(question, "m_btnOk"));
    pass(1s);
    EXPECT_EQ(popups(), 0);
    EXPECT_TRUE(server.sent("queue.ccd").empty());
}

TEST_F(ResearchViews, AnAllysHelpShortensWhatThePopupCounts)
{
    beginLogging(6000);
    auto* popup = open<SciencePopupView>(logging);
    const QueueInfo& queue =
        *QueueController::getQueue(QueueController::getInstance()->getQidByType(QueueInfo::research));
    // The updateTime is the new end itself, not the time saved: 600 seconds from now instead of
    // 6000, so a second later the popup shows 00:09:5 and some last digit.
    push("push.al.help.update", json(R"({"senderId": ?, "queueId": ?, "updateTime": ?})",
                                     global()->playerInfo.uid, queue.uuid, in(600)));
    pass(1s);
    EXPECT_THAT(text(popup, "m_timeLabel"), testing::StartsWith("00:09:5"));
}

TEST_F(ResearchViews, AResearchIsOrderedOnce)
{
    // No answer comes in between, so the first orders are still open. The second round must send
    // nothing, even though the missing gold differs.
    for (int missingGold = 0; missingGold < 2; ++missingGold)
    {
        ScienceController::getInstance()->startResearchScience(farming, missingGold);
        ScienceController::getInstance()->startDirResearchScience(logging);
    }
    EXPECT_EQ(server.sent("science.research").size(), 1u);
    EXPECT_EQ(server.sent("science.directly").size(), 1u);
}

TEST_F(ResearchViews, AnOrderLeavesTheScreenFreeAndTellsWhenNobodyHasAnswered)
{
    auto* sciences = ScienceController::getInstance();
    SceneController::getInstance()->currentSceneId = SceneController::sceneCity;
    beginLogging(600);
    // Makes sure that the hints gathered below come from the unanswered orders.
    EXPECT_EQ(takeHints(), "");
    for (const bool atOnce : {false, true})
    {
        SCOPED_TRACE(atOnce ? "at once" : "in its time");
        // Farming is ordered in both rounds, so an order that got no answer must not block the
        // next one.
        atOnce ? sciences->startDirResearchScience(farming) : sciences->startResearchScience(farming, 0);
        pass(1s);
        EXPECT_FALSE(isWaiting());
        wait(70s);
        std::string told;
        // The hint may come in any of these seconds. Since the gathered text is compared as a
        // whole, a hint told twice fails as well.
        for (int second = 0; second < 6; ++second)
        {
            pass(1s);
            told += takeHints();
        }
        EXPECT_EQ(told, localText("orderNoAnswer"));
    }
}

TEST_F(ResearchViews, TheCategoriesShowWhatRunsAndLeadToTheirTree)
{
    beginLogging(600);
    auto* list = openPanel<ScienceListView>(academy);
    pass(1s);
    picture("categories");
    EXPECT_NEAR(node(list, "m_progrossBar")->getParent()->getContentSize().width, 136.8, 1);
    EXPECT_EQ(node(list, "m_crNode1")->getChildrenCount(), 1);
    // This button leads to the popup of the running research, which is closed again so that the
    // list below it can be touched.
    tap(list, "m_btn", 100ms);
    ASSERT_TRUE(top<SciencePopupView>());
    top<SciencePopupView>()->closeSelf();

    // A category's cell is found by its id as text. That the tree then knows herbLore shows it
    // opened for this category.
    touch(list->getGuideNode("229992"));
    pass(500ms);
    auto* tree = top<ScienceView>();
    ASSERT_TRUE(tree);
    EXPECT_TRUE(tree->getGuideNode(herbLore));
    EXPECT_TRUE(node(tree, "m_selectSp1")->isVisible()) << "before a tab is touched";
    touch(node(tree, "m_touchNode3"));
    EXPECT_TRUE(node(tree, "m_selectSp3")->isVisible());
}
