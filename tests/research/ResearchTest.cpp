/*
 * Checks what the server's messages do to researches, effects, the wall, gold and the alliance. A
 * test orders something through ScienceController, sends a command or loads data directly, then
 * compares the shared global state. Each answer works on what earlier steps left there, so the
 * order of steps within a test matters.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Net/command/ScienceCommands.h"
#include "controller/ScienceController.h"
#include "engine/base/Clock.h"
#include "kit/Listener.h"
#include "kit/WithArmy.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
constexpr int logging = 730000;
constexpr int farming = 730100;
constexpr int construction = 730200;
constexpr int woods = 770000; // of the alliance

class Research : public WithArmy
{
protected:
    void SetUp() override
    {
        WithArmy::SetUp();
        // Level -4 is taken in as 0. Farming is left out here and so counts as -1, which is not
        // the same as level 0.
        InitData::initScience(serverData(R"({"science": [
            {"itemId": 730000, "level": 2, "para1": "50", "para2": "100|7"},
            {"itemId": 730200, "level": -4, "science_condition": "730002;730101", "building_condition": "403003"}]})"));
    }

    static ScienceController* science() { return ScienceController::getInstance(); }
    // For an unknown id at() throws, where operator[] would add an empty entry to the map.
    static ScienceItemInfo& research(int id) { return global()->scienceInfo.itemMap.at(id); }
    static void enterAllianceList(const std::string& list)
    {
        InitData::initAllianceSceice(serverData(json(R"({"allianceScience": ...})", list)));
    }
};
} // namespace

TEST_F(Research, OpensWhenItsResearchesAndItsAcademyAreThere)
{
    EXPECT_THAT((std::vector{science()->getScienceLevel(construction), science()->getScienceLevel(farming),
                             science()->getScienceLevel(5)}),
                ElementsAre(0, -1, 0));
    // A condition carries the wanted level in its last digits: 730002 asks for logging at 2, which
    // is met, and 730101 for farming at 1, which is not while farming is at -1.
    EXPECT_EQ(research(construction).getCondition(), 1);

    // Both messages must be announced before the reply that causes them: id 5 is unknown, and one
    // entry has a level but no itemId.
    expectLog("no xml init ,id:5");
    expectLog("net info corrupt");
    (new ScienceDataInitCommand)->sendAndRelease();
    reply("science.data.init", R"({"science": [{"itemId": 5}, {"itemId": 730100, "level": 1}, {"level": 9},
        {"itemId": 730000, "level": 0}]})");
    // The answer lifts farming to 1, and its level 0 for logging does not make 730002 unmet again.
    EXPECT_EQ(research(construction).getCondition(), 0);
    EXPECT_FALSE(research(construction).CanResearch());
    // The researches alone are not enough: 403003 asks for this building at level 3.
    build(403000003, 0).level = 3;
    EXPECT_TRUE(research(construction).CanResearch());
}

TEST_F(Research, RunsInItsQueueAndRaisesItsEffectsByTheDifference)
{
    // Logging's level 2 already accounts for 100 of these 105. The upgrade brings 150 as the first
    // value of para2, so the difference of 50 goes to each effect in the new para1: 105 + 50 = 155
    // for 50, and 0 + 50 for 51. The 0 between them gets no entry, and the 9 is not added.
    global()->effectValues[50] = 105;
    Listener finished({ScienceController::researchFinish});
    science()->startResearchScience(logging, 12);
    reply("science.research", json(R"({"gold": 88, "resource": {"wood": 5}, "queue": ...})",
                                   job(QueueInfo::research, logging, 30)));
    EXPECT_EQ(research(logging).finishTime, worldTime() + 30);
    EXPECT_EQ(global()->playerInfo.gold, 88);

    // The clock first jumps to the finish time; the 1100 ms then let the client notice it and send
    // science.upgrade by itself.
    Clock::pass(30);
    pass(1100ms);
    EXPECT_EQ(server.sent("science.upgrade").at(0)["uuid"], "academy");
    reply("science.upgrade",
          R"({"itemId": 730000, "level": 3, "para1": "50|0|51", "para2": "150|9", "sciencePower": 900})");
    EXPECT_EQ(research(logging).level, 3);
    EXPECT_EQ(research(logging).finishTime, 0);
    EXPECT_EQ(global()->effectValues, (std::map<int, float>{{50, 155}, {51, 50}}));
    EXPECT_EQ(global()->playerInfo.sciencePower, 900);
    EXPECT_THAT(finished.heard, ElementsAre("730000"));
}

TEST_F(Research, AtOnceItMendsTheWallUpToItsNewStrength)
{
    build(419000001, 0, 1000);
    science()->startDirResearchScience(farming);
    // The errorCode outweighs the level 5 beside it: farming stays at -1 and a popup opens.
    reply("science.directly", R"({"errorCode": "E100001", "itemId": 730100, "level": 5})");
    EXPECT_EQ(research(farming).level, -1);
    EXPECT_EQ(popups(), 1);

    // The wall gains the difference to the former para2, up to its 1000 plus the new value. First
    // 700 + 50 = 750, which is below 1050; then 1090 + (100 - 50) = 1140, which is cut to 1100.
    for (const auto& [before, value, after] : {std::tuple{700, 50, 750}, {1090, 100, 1100}})
    {
        global()->cityDefenceValue = before;
        science()->startDirResearchScience(farming);
        reply("science.directly",
              json(R"({"itemId": 730100, "gold": 3, "para1": "125", "para2": ?})", value));
        EXPECT_EQ(global()->cityDefenceValue, after);
    }
    EXPECT_EQ(global()->playerInfo.gold, 3);
}

TEST_F(Research, AnAlliancesBonusCountsOnceHoweverOftenItIsListed)
{
    global()->playerInfo.setAllianceId("oak");
    // The 7 and the entry with id 1 add nothing. The other two both raise effect 11, by 2.5 and 1,
    // and their levels 2 and 1 make the 3 points.
    const std::string list =
        R"([7, {"scienceId": 1}, {"scienceId": 770000, "level": 2, "para1": "10;11", "para2": "2.5"},
        {"scienceId": 770100, "level": 1, "para1": "11", "para2": "1"}])";
    enterAllianceList(list);
    enterAllianceList(list);
    EXPECT_EQ(CCCommonUtils::getEffectValueByNum(11), 3.5);
    EXPECT_EQ(science()->getTotalAllScPoints(), 3);

    // An update replaces the former bonus: effect 10 becomes 4, not 2.5 + 4. With a finish time a
    // minute ahead 770000 is running, so 770100 cannot be started.
    science()->pushUpdateAllInfo(
        serverData(json(R"({"scienceId": 770000, "level": 3, "para1": "10;11", "para2": "4",
        "finishTime": ?})",
                        in(60))));
    EXPECT_EQ(CCCommonUtils::getEffectValueByNum(10), 4);
    EXPECT_FALSE(science()->startResearchAllSc(770100));
    EXPECT_THAT(server.sent("al.science.research"), IsEmpty());

    // Quitting also takes back the bonuses: entering again gives 3.5 for effect 11, not 3.5 on top
    // of the 5 it had reached.
    science()->onQuitAlliance();
    EXPECT_EQ(science()->getTotalAllScPoints(), 0);
    EXPECT_EQ(science()->findResearchingAlSc(), 0);
    enterAllianceList(list);
    EXPECT_EQ(CCCommonUtils::getEffectValueByNum(11), 3.5);
}

TEST_F(Research, ADonationVoidsAllOffersButTheNewOnes)
{
    enterAllianceList(
        R"([{"scienceId": 770000, "lowRes": 0, "lowNum": 10}, {"scienceId": 770100, "lowNum": 20}])");
    const AllianceInfo& alliance = global()->playerInfo.allianceInfo;
    science()->startDonate(woods, 1);
    // The options are for 770000 alone, yet the offer of 770100 lapses too, although the answer
    // does not mention it.
    reply("al.science.donate",
          json(R"({"scienceId": 770000, "currentPro": 40, "options": {"lowRes": 3, "lowNum": 15},
        "accPoint": 70, "donateAvailable": 0, "donateCDTime": ?})",
               in(900)));
    EXPECT_EQ(science()->findAllianceScience(woods)->lowNum, 15);
    EXPECT_EQ(science()->findAllianceScience(woods)->currentPro, 40);
    EXPECT_EQ(science()->findAllianceScience(770100)->lowRes, AllianceScienceInfo::noOffer);
    EXPECT_EQ(alliance.accPoint, 70);

    science()->costCDDonate();
    reply("al.science.donate.cd", R"({"errorCode": "E100001"})");
    EXPECT_EQ(alliance.donateAvailable, 0);
    EXPECT_EQ(alliance.donateCDTime, worldTime() + 900);
    // The answer holds nothing but gold, so the client itself makes donating available again and
    // sets the time to 0.
    science()->costCDDonate();
    reply("al.science.donate.cd", R"({"gold": 60})");
    EXPECT_THAT((std::vector{alliance.donateAvailable, alliance.donateCDTime, global()->playerInfo.gold}),
                ElementsAre(1, 0, 60));
}
