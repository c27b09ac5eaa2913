/*
 * Works the window of the daily tasks by touch and checks its cells, boxes and lists once the
 * animations have run. Progress comes as a push from the test server, before the window is opened,
 * and the window then shows what is new. The waits belong to the tests, since points fly and a new
 * day begins only as time passes.
 */
#include "Ext/Everyday.h"
#include "controller/DailyActiveController.h"
#include "controller/FunBuildController.h"
#include "engine/control/ScrollView.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "model/GlobalData.h"
#include "view/popup/DailyActive/DailyActiveBoxInfoCell.h"
#include "view/popup/DailyActive/DailyActiveBoxInfoView.h"
#include "view/popup/DailyActive/DailyActiveCell.h"
#include "view/popup/DailyActive/DailyActiveItemInfoView.h"
#include "view/popup/DailyActive/DailyActiveView.h"
#include "view/popup/dialogs/WaitInterface.h"

using testing::HasSubstr;

namespace
{
class DailyWindow : public Player
{
protected:
    static DailyActiveController* day() { return DailyActiveController::shared(); }
    DailyActiveView* openWindow()
    {
        PopupViewController::getInstance()->addPopupInView(DailyActiveView::create());
        pass(1s);
        return top<DailyActiveView>();
    }
    static DailyActiveCell* task(DailyActiveView* window, const std::string& name)
    {
        // Goes by the text in the cell, because the place of a task changes with its progress.
        // When none matches, a failure is recorded and null returned, but the test runs on.
        for (auto* cell : findAll<DailyActiveCell>(window))
            if (shownTexts(cell).find(name) != std::string::npos)
                return cell;
        ADD_FAILURE() << "no task " << name;
        return nullptr;
    }
};
} // namespace

TEST_F(DailyWindow, PointsFlyToTheBarAndABoxOpens)
{
    DailyActiveView* window = openWindow();
    picture("DailyTasks");
    EXPECT_THAT(shownTexts(task(window, "Harvest")), HasSubstr("0%"));
    tap(task(window, "Harvest"), "m_icon");
    picture("DailyTask");
    EXPECT_THAT(shownTexts(top<DailyActiveItemInfoView>()),
                HasSubstr("Harvest 5 times|Done: 0 of 5|Points: 0 of 20"));
    touch({4, 500});
    pass(1s);
    closeAll();

    // Pushed while the window is closed, so the points are still to be shown when it opens next.
    // Five of five times give the full 20 points, enough for a box to be ready.
    server.pushes("push.daily.quest", R"({"quest": [{"id": 8300002, "times": 5, "totalTimes": 5}]})");
    pass(1s);
    ASSERT_TRUE(day()->canGetReward());
    // closeAll has closed the first window, so the pointer must be renewed before it is used
    // again.
    window = openWindow();
    pass(1s);
    picture("DailyPointsFly");
    pass(4s);
    picture("DailyBoxWaits");
    EXPECT_FALSE(day()->m_itemInfos.at("8300002").justCompleted) << "shown once";
    EXPECT_TRUE(node(task(window, "Harvest"), "m_completeNode")->isVisible());
    const std::vector<DailyActiveBoxInfoCell*> boxes = findAll<DailyActiveBoxInfoCell>(window);
    ASSERT_EQ(boxes.size(), 4u) << "the beginning and three boxes";
    // boxes[0] is the beginning of the bar, so the first box with a reward is boxes[1]. The short
    // wait of 200 ms makes the two taps a double one.
    tap(boxes[1], "m_rewardSp", 200ms);
    tap(boxes[1], "m_rewardSp"); // a double tap, which leaves it open
    picture("DailyBox");
    EXPECT_THAT(shownTexts(top<DailyActiveBoxInfoView>()), HasSubstr("X2,000"));
}

TEST_F(DailyWindow, ATaskThatIsDoneBeforeItOpensHoldsNothingUp)
{
    server.pushes("push.daily.quest", R"({"quest": [{"id": 8300004, "times": 1, "totalTimes": 1}]})");
    pass(1s);
    // Raised by hand only after the push was taken in, so that the task is finished and locked at
    // once.
    day()->m_itemInfos.at("8300004").accept1 = 30;
    DailyActiveView* window = openWindow();
    pass(2s);
    // A list that was switched off to wait for the mark of a finished task would stay off here,
    // since a locked task shows none.
    for (const ScrollView* list : findAll<ScrollView>(window))
        EXPECT_TRUE(list->isTouchEnabled()) << "no mark drops in that would give it back";
}

TEST_F(DailyWindow, ANewDayBeginsInTheOpenWindow)
{
    server.pushes("push.daily.quest", R"({"quest": [{"id": 8300002, "times": 5, "totalTimes": 5}]})");
    pass(1s);
    DailyActiveView* window = openWindow();
    pass(5s);
    EXPECT_EQ(day()->getActivePoints(), 20);
    const double before = GlobalData::shared()->nextDayTime;
    const size_t asked = server.sent("daily.quest.ls").size();
    // The next day is brought forward to this moment, in the shared data and in the controller,
    // because each keeps its own time. The seconds that follow then cross into it with the window
    // open.
    GlobalData::shared()->nextDayTime = serverTime();
    day()->setTomorrowTime(GlobalData::shared()->nextDayTime);
    pass(3s);
    EXPECT_GT(GlobalData::shared()->nextDayTime, serverTime());
    // Shows that a time for the next day was already known before the test changed it.
    EXPECT_GT(before, 0);
    EXPECT_EQ(day()->getActivePoints(), 0);
    EXPECT_EQ(findIn<WaitInterface>(window), nullptr);
    EXPECT_THAT(shownTexts(task(window, "Harvest")), HasSubstr("0%"));
    EXPECT_EQ(shownTexts(node(window, "m_numTTF1")), "0") << "points today";
    // The game sets the tasks back by itself; it must not ask the server for the list again.
    EXPECT_EQ(server.sent("daily.quest.ls").size(), asked);
}
