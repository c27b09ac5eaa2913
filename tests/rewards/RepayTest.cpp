/*
 * Checks the event that rewards the player for the points paid so far: its time, its levels, and
 * the news that another level has been reached. The fixture feeds RepayController with server data
 * and sets the clock by hand. The clock has to be set before the data come, because the levels are
 * put in order only while the event runs, and points are refused outside its time.
 */
#include "kit/Game.h"
#include "kit/Listener.h"
#include "kit/ServerData.h"

#include "controller/RepayController.h"
#include "model/GlobalData.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::FieldsAre;

namespace
{
class Repay : public Game
{
protected:
    static RepayController* repay() { return RepayController::getInstance(); }
    static void setTime(long seconds) { GlobalData::shared()->setWorldTime(seconds, 2); }
    /** From second 1000 to second 2000. */
    static void announce()
    {
        // The times are in milliseconds, while setTime takes seconds. The levels come from the
        // highest down, and some are odd on purpose: the one at 250 has text for its rewards and
        // is dropped, while those without rewards or with an empty list are kept.
        repay()->initRepayInfo(serverData(R"({"startTime": 1000000, "endTime": 2000000, "payPoint": 50,
            "payRewards": [{"point": 300}, {"point": 250, "reward": "broken"}, {"point": 200, "reward": []},
                {"point": 100, "reward": [{"type": 12, "value": 5}, {"type": 6, "value": 6}, {"value": 1},
                    {"type": 14, "value": {"id": 1000001, "num": 2}}, {"type": 15, "value": 7}]}]})"));
    }
    static std::vector<int> points()
    {
        std::vector<int> all;
        for (const RepayRewardStruct& level : repay()->m_repayLevels)
            all.push_back(level.point);
        return all;
    }
};
} // namespace

// A level at 0 is put before the others. A reward without a type is dropped, and one of type 15
// with a bare number keeps its type but gets no id and a count of 0.
TEST_F(Repay, PointsOnlyRiseAndTellWhenTheyReachAnotherLevel)
{
    setTime(1500);
    announce();
    ASSERT_THAT(points(), ElementsAre(0, 100, 200, 300));
    EXPECT_THAT(repay()->m_repayLevels[1].rewards,
                ElementsAre(FieldsAre(12, "12", 5, 3), FieldsAre(6, "6", 6, 5),
                            FieldsAre(14, "1000001", 2, 2), FieldsAre(15, "", 0, 0)));
    // The index is that of the next level to reach: 0 points aim at 100, and exactly 100 points
    // aim at 200 already. Beyond the last level it stays at the last index, 3.
    for (const auto& [paid, level] : {std::pair(0, 1), {100, 2}, {1000, 3}})
        EXPECT_EQ(repay()->getLVIndexByPoint(paid), level);

    const Listener news({RepayController::infoInit});
    // addPoint takes the new total, not an amount to add. From 50 to 99 no level is passed, 150
    // passes the one at 100, and the lower 120 is ignored without a notice, which leaves two.
    repay()->addPoint(99);
    EXPECT_FALSE(repay()->getChangeLV());
    repay()->addPoint(150);
    repay()->addPoint(120);
    EXPECT_TRUE(repay()->getChangeLV());
    EXPECT_EQ(news.heard.size(), 2u);
    repay()->resetChangeLV();
    EXPECT_FALSE(repay()->getChangeLV());
    EXPECT_EQ(repay()->getOldPayPoint(), 150);
}

TEST_F(Repay, ALevelThatThePlayerHasNotSeenStaysNewsWhenTheDataComeAgain)
{
    setTime(1500);
    announce();
    repay()->addPoint(150);
    // The same event comes again with 150 points, which must not pass for points the player has
    // already seen. Only resetChangeLV marks them as seen.
    repay()->initRepayInfo(serverData(R"({"startTime": 1000000, "endTime": 2000000, "payPoint": 150,
        "payRewards": [{"point": 100}, {"point": 200}]})"));
    EXPECT_TRUE(repay()->getChangeLV());
    repay()->resetChangeLV();
    repay()->initRepayInfo(serverData(R"({"startTime": 1600000, "endTime": 2000000, "payPoint": 0,
        "payRewards": [{"point": 100}]})"));
    EXPECT_FALSE(repay()->getChangeLV()) << "another event";
}

// Both ends are outside the event: second 1000 is too early and 2000 too late. Until it runs, the
// points stay at 50 and the levels keep the order in which they were sent.
TEST_F(Repay, ItRunsStrictlyInsideItsTimeAlsoWhenThatComesAfterTheLogIn)
{
    setTime(1000);
    announce();
    repay()->addPoint(500);
    EXPECT_EQ(repay()->getNewPayPoint(), 50);
    EXPECT_THAT(points(), ElementsAre(300, 200, 100));

    setTime(1001);
    EXPECT_TRUE(repay()->isBegin());
    // The first call after the start sorts the levels and adds the one at 0. The second call must
    // not add another.
    EXPECT_TRUE(repay()->isBegin());
    EXPECT_THAT(points(), ElementsAre(0, 100, 200, 300));
    GlobalData::shared()->publishChannel = "common";
    EXPECT_FALSE(repay()->isBegin());
    GlobalData::shared()->publishChannel = "";
    setTime(2000);
    EXPECT_FALSE(repay()->isBegin());

    setTime(1500);
    // Null data clear the event, and without levels the index is -1.
    repay()->initRepayInfo(nullptr);
    EXPECT_FALSE(repay()->isBegin());
    EXPECT_EQ(repay()->getLVIndexByPoint(0), -1);
}
