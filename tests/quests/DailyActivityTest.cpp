/*
 * Tests the rules of the daily tasks in the controller alone, with a small table and replies
 * written by hand. load opens the activity, has the list requested and answers the request; pushes
 * then raise the times of single tasks, and the points, the boxes and the order of the tasks
 * follow from them.
 */
#include "controller/DailyActiveController.h"
#include "kit/WithRows.h"

using testing::IsEmpty;

namespace
{
class DailyActivity : public WithRows
{
protected:
    static DailyActiveController* day() { return DailyActiveController::shared(); }
    // One digit for each box, in the order of the map, which is by points: 0 for shut, 1 for ready
    // and 2 for opened. load gives boxes at 5, 20, 30 and 90, and the entry with 0 points gets
    // none. With 5 already claimed this reads 2000.
    static std::string boxes()
    {
        std::string states;
        for (const auto& [point, box] : day()->m_boxInfos)
            states += std::to_string(box.state);
        return states;
    }
    void load(const std::string& tasks)
    {
        table("daily_quest", R"(<d id="a" point="10" show="1"/><d id="b" point="5" show="1"/>
            <d id="c" point="1" show="1" accept1="3"/><d id="d" point="1" show="1"/>
            <d id="e" point="1" show="1" accept1="4"/><d id="hidden" point="50" show="0"/>)");
        // The flag comes first: while the activity is closed no request is sent, as the first test
        // shows, and there would be nothing to reply to.
        day()->setDailyActiveOpenFlag(1);
        day()->getDataFormServer();
        reply("daily.quest.ls", json(R"({"curReward": 5, "dailyQuest": ...,
            "rewardList": [{"point": 30}, {"point": 5}, {"point": 0}, {"point": 20}, {"point": 90}]})",
                                     tasks));
    }
};
} // namespace

TEST_F(DailyActivity, NothingHappensWhileTheServerKeepsItClosed)
{
    day()->getDataFormServer();
    push("push.daily.quest", R"({"quest": [{"id": 8300001, "times": 1}]})");
    EXPECT_THAT(server.sent("daily.quest.ls"), IsEmpty());
    EXPECT_THAT(day()->m_itemInfos, IsEmpty());
}

TEST_F(DailyActivity, BoxesOpenOneByOneAndStayWhenTheClaimFails)
{
    load(R"([{"id": "a", "times": 1, "totalTimes": 2}, {"id": "hidden", "times": 1}])");
    EXPECT_EQ(boxes(), "2000");
    push("push.daily.quest", R"({"quest": [{"id": "a", "times": 3}]})");
    // Task a is worth 10 each time, so three times make 30; the 50 of the hidden task do not
    // count. The boxes at 20 and 30 are both reached, but the second stays shut until the first is
    // opened.
    EXPECT_EQ(day()->getActivePoints(), 30);
    EXPECT_EQ(boxes(), "2100");

    day()->getBoxReward("20");
    // Nothing can be claimed while a claim is still under way.
    EXPECT_FALSE(day()->canGetReward());
    reply("daily.quest.reward", R"({"errorCode": "E100000"})");
    EXPECT_EQ(boxes(), "2100");
    day()->getBoxReward("20");
    reply("daily.quest.reward", "{}");
    EXPECT_EQ(boxes(), "2210");
    EXPECT_EQ(GlobalData::shared()->playerInfo.allianceInfo.allianceActiveRewardNum, 0);
    day()->getBoxReward("30");
    giveUp();
    EXPECT_EQ(boxes(), "2210") << "no reply";

    const double tomorrow = day()->getTomorrowTime();
    day()->resetAllData();
    EXPECT_EQ(boxes(), "0000");
    EXPECT_FALSE(day()->m_itemInfos.at("a").hasCom);
    // The reset also moves the next one on by a day, in seconds.
    EXPECT_EQ(day()->getTomorrowTime(), tomorrow + 86400);
}

TEST_F(DailyActivity, NewsComeFirstThenWhatIsNearestToItsEnd)
{
    castleAt(3);
    load(R"([{"id": "a", "times": 1, "totalTimes": 1}, {"id": "b", "times": 1, "totalTimes": 4},
             {"id": "c", "times": 0, "totalTimes": 4}, {"id": "d", "times": 4, "totalTimes": 4, "hasCom": "false"}])");
    // d has all its times but is not marked complete, so it is news and leads. b with 1 of 4 is
    // nearer to its end than c with 0 of 4. The finished a follows, and e, which asks for castle
    // 4, is locked and last.
    EXPECT_EQ(joined(day()->getSortItemArr()), "d b c a e");
    EXPECT_TRUE(day()->m_itemInfos.at("e").locked);

    day()->setHasUnlockItem(true);
    // c asks for castle 3, which is the present level, so it counts as newly opened and moves to
    // the front.
    EXPECT_EQ(joined(day()->getSortItemArr()), "c d b a e");
    EXPECT_TRUE(day()->m_itemInfos.at("c").justUnlocked);

    day()->setHasUnlockItem(true);
    push("push.daily.quest", R"({"quest": [{"id": "b", "times": 4}]})");
    // A finished task outdoes an opened one: b leads now, c falls back behind d, and the mark of
    // the unlock is gone.
    EXPECT_EQ(joined(day()->getSortItemArr()), "b d c a e");
    EXPECT_FALSE(day()->m_itemInfos.at("c").justUnlocked);
    EXPECT_FALSE(day()->getHasUnlockItem());
}
