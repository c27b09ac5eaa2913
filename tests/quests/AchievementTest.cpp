/*
 * Tests which level of an achievement series is shown, when an achievement is listed, what a claim
 * changes and what the game store is told. No window is opened: the tests push messages or answer
 * the controller's requests by hand, then read its maps and counts. The controller is one shared
 * object, so tests that try several lists in a loop clear it with purgeData before each.
 */
#include "controller/AchievementController.h"
#include "kit/Listener.h"
#include "kit/WithRows.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace
{
/** The table's series 1 has the levels 260101 to 260103, for castles of level 1, 5 and 10. */
class Achievements : public WithRows
{
protected:
    static AchievementController* all() { return AchievementController::getInstance(); }
    // at() throws when nothing of series 1 was taken in, so an empty map fails the test.
    static AchievementInfo& shown() { return all()->m_achievementMap.at("1"); }
};
} // namespace

TEST_F(Achievements, ASeriesShowsItsLowestOpenLevelThatTheCastleAllows)
{
    // State 2 marks a level that is over. At castle 5 it makes 260101 give way to 260102; at
    // castle 4 it stays, because 260102 asks for 5. When both known levels are over, the higher
    // one remains. In the last case 260103 asks for castle 10, and the id 2100103 and the bare 4
    // must be skipped without leaving an entry.
    const struct
    {
        int castle;
        const char* entries;
        const char* shown;
    } cases[] = {
        {5, R"([{"id": 260101, "state": 2}, {"id": 260102}])", "260102"},
        {4, R"([{"id": 260101, "state": 2}, {"id": 260102}])", "260101"},
        {10, R"([{"id": 260103}, {"id": 260102}])", "260102"},
        {10, R"([{"id": 260102}, {"id": 260103}, {"id": 260101, "state": 2}])", "260102"},
        {10, R"([{"id": 260102, "state": 2}, {"id": 260101, "state": 2}])", "260102"},
        {5, R"([{"id": 260103}, {"id": 260101, "state": 2}, {"id": 2100103}, 4])", "260101"},
    };
    for (const auto& one : cases)
    {
        all()->purgeData();
        castleAt(one.castle);
        push("push.achieve.complete", json(R"({"achieve": ...})", one.entries));
        EXPECT_EQ(shown().id, one.shown) << one.entries;
        EXPECT_THAT(all()->m_achievementMap, SizeIs(1));
    }
}

TEST_F(Achievements, AHigherCastleOpensOnes)
{
    const auto raiseCastle = [](int level)
    {
        // The level is set before the update of the main city is reported, so that whatever reacts
        // to the update reads the new level.
        castleAt(level);
        auto* city = FunBuildController::getInstance();
        city->updateDataAboutBuild(FunBuildController::getBuildKey(FunBuildController::mainCity, 0));
    };
    castleAt(4);
    push("push.achieve.complete", R"({"achieve": [{"id": 260102}]})");
    // With nothing lower in the list, 260102 is kept although castle 4 is too low for it, but it
    // is not visible yet.
    EXPECT_FALSE(shown().visible);
    raiseCastle(5);
    EXPECT_TRUE(shown().visible);

    // A level beyond the castle is passed over until the server tells of it again.
    for (const char* entries : {R"([{"id": 260102, "state": 2}, {"id": 260103}])",
                                R"([{"id": 260103}, {"id": 260102, "state": 2}])"})
    {
        all()->purgeData();
        castleAt(5);
        push("push.achieve.complete", json(R"({"achieve": ...})", entries));
        EXPECT_EQ(shown().id, "260102");
        raiseCastle(10);
        EXPECT_EQ(shown().id, "260102") << entries;
        push("push.achieve.complete", R"({"achieve": [{"id": 260103}]})");
        EXPECT_EQ(shown().id, "260103") << entries;
    }
}

TEST_F(Achievements, OneIsListedWithinItsTimeInAnyZoneOrWhileItsRewardWaits)
{
    // The clock stands at 100000 seconds, while the server's times are in milliseconds: 99000 and
    // 101000 seconds enclose it. Adding the eight hours of the zone would give 128800, past the
    // end. Once the end is over, num decides: with 4999 the entry is gone, with 5000 it is
    // complete and its reward keeps it listed.
    GlobalData::shared()->setWorldTime(100000, 8);
    const auto listed = [&](const std::string& members)
    {
        all()->updateAchievement(serverData(json(R"({"id": 260111, ...})", members)), false);
        return joined(all()->getVisbleAchievement());
    };
    EXPECT_EQ(listed(R"("start": 99000000, "end": 101000000)"), "2");
    EXPECT_EQ(listed(R"("end": 99000000, "num": 4999)"), "");
    EXPECT_EQ(listed(R"("end": 99000000, "num": 5000)"), "2");
    EXPECT_EQ(all()->m_achievementMap.at("2").desc, "Defeat 5.0K enemy soldiers");
}

TEST_F(Achievements, TheThirdClaimWinsTheMedalAndARefusalChangesNothing)
{
    castleAt(15);
    all()->getMedalDataFormServer();
    reply("medal.list", R"({"medal": [{"id": 261002, "level": 4}, {}]})");
    // 260102 comes without a state, only with num 15, and that alone makes it finished, as the
    // check after the refusal shows.
    all()->updateAchievement(list(R"([{"id": 260101, "state": 2}, {"id": 260102, "num": 15}])"));
    all()->getReward("260102");
    reply("achieve.reward", R"({"errorCode": "E100000", "medal": "261002"})");
    // The level can still be claimed after the refusal, but the medal named in the same reply is
    // taken over.
    EXPECT_EQ(shown().state, AchievementInfo::finished);
    EXPECT_EQ(GlobalData::shared()->medalId, "261002");

    all()->getReward("260102");
    reply("achieve.reward",
          R"({"reward": [{"type": 0, "value": 9, "total": 9}], "next": {"id": 260103, "num": 15}})");
    EXPECT_EQ(GlobalData::shared()->resourceInfo.wood, 9);
    EXPECT_EQ(shown().id, "260103");
    // Two levels are claimed by now, 260101 and 260102, so this medal stands at 2 without being
    // won. The one that counts is 261002 from the server's list; the third claim makes it two.
    EXPECT_EQ(all()->m_myMedalMap.at("261001").level, 2);
    EXPECT_EQ(all()->getMedalComCnt(), 1);
    EXPECT_FLOAT_EQ(all()->getAchieveProgress(), 0.5F);

    all()->getReward("260103");
    reply("achieve.reward", "{}");
    EXPECT_EQ(all()->getMedalComCnt(), 2);
    EXPECT_EQ(all()->getRewardAchieve(), 0);
    EXPECT_EQ(joined(all()->getMyMedalInfo()), "261001 261002");
}

TEST_F(Achievements, TheStoreHearsOfThemOnceTheListIsThereAndOnlyItsOwnApp)
{
    GlobalData::shared()->publishChannel = "tstore";
    // A claim under another channel must leave no trace: at the end warlord_1 is the only unlock
    // that was asked for.
    all()->getReward("260101");
    GlobalData::shared()->publishChannel = "market_global";
    castleAt(6);
    for (const char* message : {"{broken", R"({"msgId": "other"})"})
        post("onResponsed3rdPlatform", message);
    EXPECT_FALSE(all()->m_googlePostPending);
    post("onResponsed3rdPlatform", R"({"msgId": "login_sucess_google"})");
    EXPECT_THAT(asked("submitScore"), IsEmpty());

    // The log-in to the store came first and had to wait for the list. The second round brings the
    // same list and must not send anything again. The score is the castle's level, 6, and of the
    // two entries only the one with state 2 is unlocked.
    for (int logIns = 0; logIns < 2; ++logIns)
    {
        all()->getDataFromServer();
        reply("achieve.ls", R"({"list": [{"id": 260111, "state": 2}, {"id": 260112}]})");
    }
    EXPECT_THAT(asked("submitScore"), ElementsAre("6"));
    EXPECT_THAT(asked("unlockAchievements"), ElementsAre("warlord_1"));
}
