/*
 * Plays the workshop's screen, ToolCreateView, by touch: materials are dragged into the making or
 * a waiting place, jobs are cancelled, sped up and collected, and places and materials are bought.
 * In the WorkshopView tests the answers are handed in by hand, which lets them come late, twice or
 * not at all. The Maker tests send their orders to a running server and wait for the state to
 * change. What the screen shows is read from the visibility of named nodes and from how many
 * children they have.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/LogInData.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/ToolController.h"
#include "engine/base/Clock.h"
#include "engine/node/Scene.h"
#include "kit/Ask.h"
#include "kit/FullCity.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "kit/WithRows.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/equipment/MateCreateView.h"
#include "view/popup/store/StoreBuyConfirmDialog.h"
#include "view/popup/store/ToolCreateView.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

namespace
{
constexpr int workshop = 430000;
constexpr int ore = 200702; // the first slot's
constexpr int leather = 200701;

class WorkshopView : public WithRows
{
protected:
    void SetUp() override
    {
        WithRows::SetUp();
        GlobalData* global = GlobalData::shared();
        global->queueMap.clear();
        // The job in the making counts too, so 3 stands for that one and two waiting places,
        // m_waitInNode1 and m_waitInNode2. The node with the number of this value is the first
        // closed one.
        global->playerInfo.materialBackup = 3;
        global->playerInfo.gold = 500;
        has(workshop, 8, 3);
        ToolController::getInstance()->initToolData(ValueDict::create());
    }
    void TearDown() override
    {
        WithRows::TearDown();
        GlobalData::shared()->queueMap.clear();
        ToolController::purgeData();
    }

    ToolCreateView* enter()
    {
        // The helpers below work on m_view, so they act on the view that was opened last.
        m_view = open<ToolCreateView>();
        return m_view;
    }
    /** The material queue, with the ids of its jobs. */
    static std::string queue(const std::string& ids, int seconds = 300)
    {
        const auto in = [](long time) { return (serverTime() + time) * 1000; };
        return json(R"({"queue": {"qid": 1, "type": 12, "uuid": "w", "startTime": ?, "updateTime": ?,
            "itemObj": {"itemId": ..., "para": 0, "allId": ?}}})",
                    in(-300), in(seconds), ids.substr(0, 6), ids);
    }
    void dragFirstMaterialTo(const std::string& place)
    {
        drag(middleOf(node(m_view, "m_tool1Node")), middleOf(node(m_view, place)));
        frame();
    }
    // An empty place has 0 children; an icon or a lock makes it 1.
    int contentOf(const std::string& member) { return node(m_view, member)->getChildrenCount(); }

    ToolCreateView* m_view = nullptr;
};

TEST_F(WorkshopView, NeedsAWorkshop)
{
    GlobalData::shared()->buildingMap.clear();
    EXPECT_FALSE(ToolCreateView::create());
}

TEST_F(WorkshopView, AMaterialIsDraggedIntoTheMakingAndOthersWaitBehindIt)
{
    enter();
    const Point slot = middleOf(node(m_view, "m_tool1Node"));
    land({slot});
    slide({slot - Point(0, 60)});
    pass(200ms);
    picture("ToolCreateView-held");
    EXPECT_TRUE(shows(m_view, "m_tipNode"));
    // The finger is still down: the icon shows in the place before anything is ordered, and the
    // request goes out on lifting.
    slide({middleOf(node(m_view, "m_queueNode"))});
    EXPECT_EQ(contentOf("m_curIconNode"), 1);
    lift();
    ASSERT_THAT(server.sent("create.tool"), SizeIs(1));
    EXPECT_EQ(server.sent("create.tool")[0]["itemId"], std::to_string(ore));
    EXPECT_TRUE(isWaiting());
    reply("create.tool", R"({"errorCode": "104928"})");
    EXPECT_FALSE(isWaiting());
    // The refusal has to take back the icon that was put there ahead of the answer.
    EXPECT_EQ(contentOf("m_curIconNode"), 0);
    takeDialog();

    enter();
    dragFirstMaterialTo("m_queueNode");
    reply("create.tool", queue("200702"));
    EXPECT_TRUE(shows(m_view, "m_spdIcon"));
    dragFirstMaterialTo("m_make2Node");
    // One answer fills all three places, because it lists the whole queue and not just the job
    // that was ordered.
    reply("create.tool", queue("200702;200701;200702"));
    pass(500ms);
    picture("ToolCreateView-busy");
    EXPECT_TRUE(shows(m_view, "m_cancelBtn1") && shows(m_view, "m_cancelBtn2"));
    EXPECT_FALSE(shows(m_view, "m_cancelBtn3"));
    dragFirstMaterialTo("m_queueNode");
    EXPECT_EQ(takeHints(), localText("111401"));
    // The refused order and the two accepted ones make three; the drag onto the full queue sent
    // nothing.
    EXPECT_THAT(server.sent("create.tool"), SizeIs(3));

    tap(m_view, "m_cancelBtn2");
    ASSERT_EQ(top<ToolCreateView>(), m_view);
    // Waiting jobs are counted from 1, as 0 is the one in the making, so the button's number is
    // the index sent.
    EXPECT_EQ(server.sent("rm.tool").at(0)["index"], "2");
    tap(m_view, "m_makeNode", 500ms);
    picture("ToolCreateView-finish");
    press(top<YesNoDialog>(), "keyPressedBtnOk");
    EXPECT_THAT(server.sent("queue.ccd"), SizeIs(1));
    pass(1s);
    touch(node(m_view, "m_makeNode"));
    EXPECT_EQ(top(), m_view) << "it is paid for, and the next one isn't meant";
}

TEST_F(WorkshopView, OnASlowLineEachOrderCountsAndOneIsCancelledAtATime)
{
    enter();
    dragFirstMaterialTo("m_queueNode");
    reply("create.tool", queue("200702"));
    dragFirstMaterialTo("m_make2Node");
    // The second drag comes before the first is answered, and still must send its own order.
    dragFirstMaterialTo("m_make2Node");
    EXPECT_THAT(server.sent("create.tool"), SizeIs(3));
    reply("create.tool", queue("200702;200702"));
    reply("create.tool", queue("200702;200702;200702"));
    touch(node(m_view, "m_cancelBtn1"));
    // Once job 1 is gone, job 2 becomes job 1, so an index of 2 sent now would no longer fit. The
    // second touch therefore sends nothing while the first is unanswered.
    touch(node(m_view, "m_cancelBtn2"));
    EXPECT_THAT(server.sent("rm.tool"), SizeIs(1)) << "the second one has moved up";
}

TEST_F(WorkshopView, TheQuestionForGoldGoesWithTheJobThatItIsAbout)
{
    enter();
    dragFirstMaterialTo("m_queueNode");
    reply("create.tool", queue("200702;200701"));
    // This order is left open so that its answer can arrive while the question is on the screen.
    dragFirstMaterialTo("m_make2Node");
    tap(m_view, "m_makeNode", 500ms);
    ASSERT_TRUE(top<YesNoDialog>());
    // The queue now starts with 200701, so the job 200702 that the question was about has gone.
    // Agreeing must not spend gold on the job that took its place.
    reply("create.tool", queue("200701"));
    press(top<YesNoDialog>(), "keyPressedBtnOk");
    EXPECT_THAT(server.sent("queue.ccd"), IsEmpty());
    pass(1s);
    EXPECT_EQ(top(), m_view);
}

TEST_F(WorkshopView, AnOrderThatIsLostCanBeGivenAgain)
{
    enter();
    dragFirstMaterialTo("m_queueNode");
    EXPECT_TRUE(isWaiting());
    giveUp();
    EXPECT_FALSE(isWaiting());
    // The lost order must not keep its place or the waiting state, or this same drag would send no
    // second request.
    dragFirstMaterialTo("m_queueNode");
    EXPECT_THAT(server.sent("create.tool"), SizeIs(2));
}

TEST_F(WorkshopView, AFinishedJobIsCollected)
{
    enter();
    dragFirstMaterialTo("m_queueNode");
    reply("create.tool", queue("200702", 3));
    // The job has 3 seconds left, so it ends within these 5. Nobody taps: the open view collects
    // it by itself and clears the place without waiting for the answer.
    pass(5s);
    EXPECT_THAT(server.sent("havest.tool"), SizeIs(1));
    EXPECT_FALSE(shows(m_view, "m_spdIcon"));
    EXPECT_EQ(contentOf("m_curIconNode"), 0);
}

TEST_F(WorkshopView, TheNextClosedPlaceIsOpenedWhicheverIsTapped)
{
    enter();
    GlobalData::shared()->resourceInfo.stone = 50000;
    tap(m_view, "m_waitNode5", 500ms);
    picture("ToolCreateView-place");
    press(top<YesNoDialog>(), "keyPressedBtnOk");
    ASSERT_THAT(server.sent("tool.queue.buy"), SizeIs(1));
    // Places open in order: the fifth was tapped, but with 3 open the order is for number 4.
    EXPECT_EQ(server.sent("tool.queue.buy")[0]["num"], "4");
    reply("tool.queue.buy", R"({"materialBackup": 4, "stone": 30000})");
    EXPECT_EQ(GlobalData::shared()->resourceInfo.stone, 20000);
    // With 4 places the third waiting one is open and empty, while the fourth still holds its
    // lock.
    EXPECT_EQ(contentOf("m_waitInNode3"), 0);
    EXPECT_EQ(contentOf("m_waitInNode4"), 1);
    // One order was sent and it has been answered, so this answer belongs to none. The tap on
    // m_waitNode4 below still has to find a closed place.
    reply("tool.queue.buy", R"({"materialBackup": 99})");

    // Too little for the next place: agreeing leads to a dialog, and the number of requests stays
    // at 1.
    GlobalData::shared()->resourceInfo.iron = 10;
    pass(500ms);
    tap(m_view, "m_waitNode4", 500ms);
    press(top<YesNoDialog>(), "keyPressedBtnOk");
    pass(500ms);
    EXPECT_THAT(takeDialog(), Contains(localText("102197")));
    EXPECT_THAT(server.sent("tool.queue.buy"), SizeIs(1));
}

TEST_F(WorkshopView, SellsWhatAnotherScreenNeedsAtThePriceThatItShows)
{
    enter();
    GlobalData::shared()->playerInfo.gold = 100;
    post(ToolCreateView::wantedForMaterial, leather);
    pass(200ms);
    picture("ToolCreateView-buy");
    EXPECT_FALSE(shows(m_view, "m_boxBtn"));
    EXPECT_EQ(text(m_view, "m_price"), "30");
    tap(m_view, "m_buyBtn", 600ms);
    ASSERT_TRUE(top<StoreBuyConfirmDialog>());
    tap(top<StoreBuyConfirmDialog>(), "m_btnOk", 600ms);
    // A further question may follow the purchase dialog; with or without it, exactly one item.buy
    // must go out.
    if (dynamic_cast<YesNoDialog*>(top()))
        press(top<YesNoDialog>(), "keyPressedBtnOk");
    ASSERT_THAT(server.sent("item.buy"), SizeIs(1));
    EXPECT_EQ(server.sent("item.buy")[0]["itemId"], std::to_string(leather));

    closeAll(500ms);
    EXPECT_TRUE(top<MateCreateView>()) << "back to what the material was for";
}

TEST_F(WorkshopView, ATapBesideEverythingClosesIt)
{
    enter();
    touch({20, 1000});
    pass(1s);
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0);
}

// In the city, with the local server

class Maker : public Player
{
};

TEST_F(Maker, TapsTheWorkshopMakesAMaterialAndOpensAPlace)
{
    fullCity::visit();
    pass(2s);
    tapPlace(fullCity::keyAt(8));
    pass(1s);
    auto* view = top<ToolCreateView>();
    ASSERT_TRUE(view);
    picture("Workshop-in-city");
    // The city's stock isn't set by this test, so the result is measured against what was there
    // before.
    const int owned = ToolController::getInstance()->getToolInfoById(ore).getCNT();
    drag(middleOf(node(view, "m_tool1Node")), middleOf(node(view, "m_queueNode")));
    await([view, this] { return node(view, "m_spdIcon")->isVisible(); });
    wait(920s);
    // No tap collects the material; the open view has to do it once the time is up.
    await([owned] { return ToolController::getInstance()->getToolInfoById(ore).getCNT() == owned + 1; });
    pass(4s); // it flies into the bag

    const int food = GlobalData::shared()->resourceInfo.food;
    tap(view, "m_waitNode3");
    press(top<YesNoDialog>(), "keyPressedBtnOk");
    await([] { return GlobalData::shared()->playerInfo.materialBackup == 3; });
    EXPECT_EQ(GlobalData::shared()->resourceInfo.food, food - 40000);
}

TEST_F(Maker, FindsWhatHeOrderedThoughTheAnswersWereLost)
{
    fullCity::visit();
    pass(2s);
    auto* view = open<ToolCreateView>();
    const auto contentOf = [this, view](const char* member)
    { return node(view, member)->getChildrenCount(); };
    ASSERT_EQ(contentOf("m_waitInNode2"), 1) << "a lock";
    // These orders bypass the view, which is already open and so knows nothing of them until the
    // data is renewed. They buy the third place, start one job and put another behind it. The
    // first entry names std::pair so that the list's type can be deduced; the others can then be
    // bare braces.
    for (const auto& [order, params] : {std::pair("tool.queue.buy", R"({"num": 3})"),
                                        {"create.tool", R"({"itemId": 201070})"},
                                        {"create.tool", R"({"itemId": 201080})"}})
        askServer(order, params);
    LogInData::shared()->renew();
    pass(3s);
    picture("Workshop-renewed");
    EXPECT_TRUE(node(view, "m_spdIcon")->isVisible());
    EXPECT_TRUE(node(view, "m_cancelBtn1")->isVisible());
    EXPECT_EQ(contentOf("m_waitInNode2"), 0) << "open, and free";
}
} // namespace
