/*
 * Follows marches from setting out to coming home, as server pushes and the passing of time change
 * them. A case begins with setOut, which clears the earlier marches, queue rows and tiles and sets
 * the clock to `epoch`; further pushes or jumps of the clock then move the march on. The checks
 * compare the places that must agree about it: the march itself, its queue row, the tile at its
 * target, the list of own marches by tile, and the hints shown. Own, allied and foreign marches
 * get the same pushes, but hints, spoils and held tiles depend on whose march it is.
 */
#include "kit/Listener.h"
#include "kit/Told.h"
#include "kit/World.h"

#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/TimeUpMarchProcesser.h"
#include "model/ArmyInfo.h"
#include "model/QueueInfo.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Key;
using testing::Pair;

namespace
{
/** Ada's march "a" goes from tile 5 to tile 9; it left at `epoch` and needs a minute. */
class MarchCourse : public World
{
protected:
    // The kind is the ending of the command, empty for the plain push, and the members come
    // without braces. The name hides the push of the base class, so other commands go through
    // server.pushes and a frame.
    void push(const std::string& kind, const std::string& members)
    {
        server.pushes("push.world.march" + kind, "{" + members + "}");
        frame();
    }
    static std::string outward() { return json(R"("sp": 5, "dp": 9, "st": ?, "et": ?)", msIn(0), msIn(60)); }
    // The way home starts when the way out ends and takes 30 seconds, from 60 to 90.
    static std::string homeward()
    {
        return json(R"("sp": 9, "dp": 5, "st": ?, "et": ?)", msIn(60), msIn(90));
    }
    // In the templates "?" takes one value and "..." a list of members. The returned reference is
    // to the stored entry, so it shows what later pushes change, for as long as the march exists.
    MarchInfo& setOut(const std::string& members)
    {
        world->clearMarchInfo();
        world->removeAllQueue();
        world->cityInfo.clear();
        world->resetTime(epoch);
        push("", json(R"("uuid": "a", "o": "Ada", ..., ...)", outward(), members));
        return world->marchInfo.at("a");
    }
    static std::string kinds(int target, int method)
    {
        return json(R"("tType": ?, "mType": ?)", target, method);
    }
    /** One frame at that many seconds after `epoch`. */
    void reach(double seconds)
    {
        world->resetTime(epoch + seconds * 1000);
        frame();
    }
    // Throws when the march has no queue row, so a missing row fails the test instead of being
    // created by the lookup.
    static QueueInfo& row()
    {
        return GlobalData::shared()->queueMap.at(QueueController::getInstance()->getMarchQueueQid("a"));
    }
    // An empty id stands for "no hint expected" and matches what takeHints gives when nothing was
    // shown.
    static std::string hint(const std::string& id) { return id.empty() ? "" : localText(id, {"Ada"}); }
    size_t inquiries() { return server.sent("world.user.march").size(); }
};
} // namespace

// The march belongs to kingdom 1 while kingdom 2 is on show. Its own state moves on, but tile 9 on
// show is a different place, so no tile may be written.
TEST_F(MarchCourse, NewsOfHomeLeaveTheKingdomOnShowAlone)
{
    GlobalData::shared()->playerInfo.currentServerId = 2;
    const MarchInfo& march = setOut(kinds(3, 0));
    EXPECT_EQ(march.serverId, 1);
    push(".win", json(R"("uuid": "a", "o": "Ada", "q": 200, "spd": 2, "sdt": ?)", msIn(60)));
    EXPECT_EQ(march.stateType, MarchState::staying);
    EXPECT_THAT(world->cityInfo, IsEmpty());
}

TEST_F(MarchCourse, AGatheringMarchGoesOutWorksTurnsByItselfAndBringsItsSoldiersHome)
{
    ArmyInfo& soldiers = GlobalData::shared()->armyMap["107000"];
    soldiers.speed = 10;
    Listener news({WorldController::marchUpdate});
    const MarchInfo& march = setOut(kinds(3, 0));
    EXPECT_THAT(news.heard, ElementsAre("a"));
    // The row shows the end of the current stage: first the arrival, then the end of the
    // gathering, and last the homecoming.
    EXPECT_EQ(row().updateTime, epoch + 60000);

    reach(60);
    // A load of 200 at a speed of 2 from second 60 takes 100 seconds, so the work ends at second
    // 160.
    push(".win", json(R"("uuid": "a", "o": "Ada", "q": 200, "spd": 2, "sdt": ?)", msIn(60)));
    EXPECT_EQ(world->cityInfo[9].ownerName, "Ada");
    EXPECT_EQ(row().updateTime, epoch + 160000);
    picture("MarchArrived");
    takeHints();

    // Without word from the server the march waits 10 seconds past the end of its work before it
    // turns by itself. The way home is still counted from second 160, not from the moment of
    // turning.
    reach(169);
    EXPECT_EQ(march.stateType, MarchState::staying);
    reach(170.001);
    EXPECT_EQ(march.stateType, MarchState::returning);
    EXPECT_EQ(march.startTime, epoch + 160000);
    EXPECT_EQ(march.endPointIndex, 5);
    EXPECT_EQ(row().updateTime, march.endTime);

    reach((march.endTime - epoch) / 1000 + 20);
    EXPECT_THAT(world->marchInfo, IsEmpty());
    EXPECT_EQ(world->lastHomeMarchUuid, "a");
    EXPECT_EQ(takeHints(), hint("136003"));
    frame();
    // Coming home asks for the soldiers, and this reply brings the new count. The march went
    // through without being asked about, so there are no inquiries at the end.
    server.replies("common.res.syn", R"({"uuid": "a", "soldiers": [{"id": 107000, "free": 70}]})");
    pass(6s);
    EXPECT_EQ(soldiers.free, 70);
    EXPECT_EQ(inquiries(), 0u);
}

// Seconds are counted from the arrival at 60. Some own marches turn round between 9 and 11 seconds
// late, others stay as they are. A foreign march with method 9 is gone by 7, and an allied one on
// its way home goes at once.
TEST_F(MarchCourse, WhatTheEndOfItsTimeMeansDependsOnTheMarch)
{
    const struct
    {
        std::string members;
        double late;
        int state; // -1 when it has gone
    } cases[] = {{R"("mType": 1)", 9, 0},
                 {R"("mType": 1)", 11, 2},
                 {R"("tType": 1)", 11, 2},
                 {R"("tType": 3)", 11, 0},
                 {R"("mType": 7, "tType": 1)", 11, 0},
                 {R"("sType": 1, "tType": 2)", 11, 1},
                 {json(R"("sType": 1, "tType": 6, "exploreTime": 9000, "exploreSt": ?)", msIn(60)), 18, 1},
                 {json(R"("sType": 1, "tType": 6, "exploreTime": 9000, "exploreSt": ?)", msIn(60)), 20, 2},
                 {R"("oType": 2, "mType": 1)", 11, 0},
                 {R"("oType": 2, "mType": 9)", 5, 0},
                 {R"("oType": 2, "mType": 9)", 7, -1},
                 {R"("oType": 1, "sType": 2)", 0, 2},
                 {R"("oType": 1, "sType": 2)", 0.2, -1}};
    for (const auto& each : cases)
    {
        world->clearMarchInfo();
        march("a", outward() + ", " + each.members);
        reach(60 + each.late);
        const MarchInfo* left = world->findMarch("a");
        // A march that has gone is written as -1, so that one number can cover both its state and
        // its absence.
        EXPECT_EQ(left ? static_cast<int>(left->stateType) : -1, each.state) << each.members << each.late;
    }
}

TEST_F(MarchCourse, EachHomecomingHasItsHint)
{
    const struct
    {
        int target;
        int method;
        const char* text;
    } cases[] = {{1, 0, "136003"}, {1, 1, "136008"},  {1, 10, "136012"}, {1, 11, ""},
                 {9, 6, "136003"}, {14, 0, "136001"}, {10, 0, ""}};
    for (const auto& each : cases)
    {
        setOut(kinds(each.target, each.method));
        push(".del", R"("uuid": "a")");
        frame();
        EXPECT_THAT(world->marchInfo, IsEmpty());
        EXPECT_EQ(takeHints(), hint(each.text)) << each.target << " " << each.method;
    }
    // A returning march without an end time is overdue from the start and disappears in the next
    // frame. The deletion of an unknown uuid must neither add a march nor show a hint.
    march("2", R"("sType": 2, "tType": 3)");
    push(".del", R"("uuid": "unknown")");
    EXPECT_THAT(world->marchInfo, IsEmpty());
    EXPECT_EQ(takeHints(), "") << "the tutorial's march comes silently";
}

TEST_F(MarchCourse, OverdueMarchesAreAskedForThreeTimesAndTheAnswerReplacesOnlyOwnOnes)
{
    setOut(kinds(3, 0));
    // It ends four seconds after "a", so at second 67 it is only three seconds overdue, and that
    // still holds back the question for both.
    march("b", json(R"("o": "Ada", "et": ?)", msIn(64)));
    march("stranger", R"("oType": 2)");
    for (const double second : {61, 65, 67})
        reach(second);
    frame();
    EXPECT_EQ(inquiries(), 0u) << "the second has not waited long enough";
    // Five steps bring only three inquiries: after the third the asking stops until the retry
    // count is reset, which allows the fourth.
    for (const double second : {71, 77, 83, 89, 95})
        reach(second);
    EXPECT_EQ(inquiries(), 3u);
    TimeUpMarchProcesser::getInstance()->resetRetryTime();
    pass(100ms);
    EXPECT_EQ(inquiries(), 4u);

    // A refused inquiry is no news about the marches, so all three stay.
    reply("world.user.march", R"({"errorCode": "E100000"})");
    EXPECT_EQ(world->marchInfo.size(), 3u);
    GlobalData::shared()->armyMap["107000"].free = 1;
    // An entry that the next answer must clear away, since the own marches by tile are built anew
    // from it.
    world->selfMarchByTile[3] = "a";
    const QueueInfo& oldRow = row();
    // The answer lists just "b". So "a" goes, and its queue row stays but has its time set to 0.
    // The foreign march is kept, because the answer speaks only of own ones.
    reply("world.user.march",
          R"({"army": [{"id": 107000, "free": 8}], "m": [{"uuid": "b", "sType": 1, "dp": 7}]})");
    EXPECT_THAT(world->marchInfo, ElementsAre(Key("b"), Key("stranger")));
    EXPECT_THAT(world->selfMarchByTile, ElementsAre(Pair(7u, "b")));
    EXPECT_EQ(oldRow.updateTime, 0);
    EXPECT_EQ(GlobalData::shared()->armyMap["107000"].free, 8);
}

// The look of the tile and the hold on it are separate: target 3 shows a release but keeps the
// entry for tile 9, while targets 6 and 21 show the same and drop it.
TEST_F(MarchCourse, AReturningMarchLeavesItsTileAsItsWorkAsks)
{
    using enum MarchDisplay;
    const struct
    {
        std::string members;
        MarchDisplay display;
        bool releasesTile;
        const char* text = "";
    } cases[] = {{kinds(3, 0), release, false},        {kinds(3, 0) + R"(, "empty": "")", deplete, false},
                 {kinds(3, 1), none, false},           {kinds(6, 0), release, true},
                 {kinds(21, 0), release, true},        {kinds(3, 14), fogCleared, false},
                 {kinds(1, 1), none, false, "136006"}, {kinds(1, 3), none, false, "136015"}};
    for (const auto& each : cases)
    {
        SCOPED_TRACE(each.members);
        // The march sets out with target 6, and the return push then brings the row's own kind,
        // which is the one that decides.
        const MarchInfo& march = setOut(kinds(6, 0));
        const int tag = march.marchTag;
        EXPECT_THAT(world->selfMarchByTile, ElementsAre(Pair(9u, "a")));
        push("", json(R"("uuid": "a", "o": "Ada", "sType": 2, ..., ...)", homeward(), each.members));
        // The push updates the stored march instead of replacing it, so the tag it was given stays
        // valid.
        EXPECT_EQ(march.marchTag, tag);
        EXPECT_EQ(march.displayState, each.display);
        EXPECT_EQ(world->selfMarchByTile.empty(), each.releasesTile);
        EXPECT_EQ(world->cityInfo[9].cityType == WorldCityType::fogCleared, each.display == fogCleared);
        EXPECT_EQ(takeHints(), hint(each.text));
    }
}

TEST_F(MarchCourse, AnAttackCostsItsOwnerTheShield)
{
    GlobalData* global = GlobalData::shared();
    // The end of the shield is held in two places, and an own attack must clear both. Bob's march
    // goes first to show that a foreign attack leaves it alone.
    global->playerInfo.protectionEndTime = global->statusEndTimes[500004] = epoch;
    push("", R"("uuid": "b", "o": "Bob", "oType": 2, "prt": "")");
    EXPECT_EQ(world->playerTileInfo["Bob"].protectTime, 2);
    EXPECT_EQ(global->playerInfo.protectionEndTime, epoch);
    setOut(R"("prt": 0)");
    EXPECT_EQ(global->playerInfo.protectionEndTime, 0);
    EXPECT_EQ(global->statusEndTimes[500004], 0);
}

// The march starts at `epoch`, so the clock should read that. Half a second off is left alone and
// five seconds either way are corrected, but at 10.5 seconds the start no longer counts as fresh.
// Even a foreign march will do.
TEST_F(MarchCourse, AMarchThatHasJustStartedSetsTheClockRight)
{
    for (const auto& [ahead, corrected] :
         {std::pair(500, false), {5000, true}, {-5000, true}, {10500, false}})
    {
        world->resetTime(epoch + ahead);
        push("", R"("uuid": "b", "oType": 2, )" + outward());
        EXPECT_NEAR(world->getTime(), corrected ? epoch : epoch + ahead, 100) << ahead;
    }
}

TEST_F(MarchCourse, ASpeedUpMovesTheEndUnlessItIsOfAnotherMarchInTheOwnRally)
{
    const MarchInfo& own = setOut(R"("team": "rally")");
    const MarchInfo& rally = march("rally", R"("oType": 1, "team": "rally", )" + outward());
    march("alone", outward());
    // The speed-up is for the rally's march, in which the own one takes part, and must leave its
    // end at second 60.
    push(".spd", json(R"("uuid": "rally", "team": "rally", "et": ?)", msIn(20)));
    EXPECT_EQ(rally.endTime, epoch + 60000);
    push(".spd",
         json(R"("uuid": "a", "team": "", "mt2": [{"mt": 10000}, {"mt": 20000}], "et": ?)", msIn(30)));
    // The legs replace the single way, but the full march time stays at its 60 seconds although
    // the end moves to 30. The queue row follows the new end.
    EXPECT_EQ(own.legs.size(), 2u);
    EXPECT_EQ(own.marchTime, 60000);
    EXPECT_EQ(row().updateTime, epoch + 30000);
}

// Recalling a march that is still on its way changes nothing at the target. From a stay, targets 3
// and 23 give the tile up, method 11 also drops the zone, and method 14 clears the fog's end but
// keeps the tile entry.
TEST_F(MarchCourse, ARecallGivesUpTileZoneAndFog)
{
    using enum MarchDisplay;
    const struct
    {
        std::string march;
        const char* recall;
        MarchDisplay display;
        bool releasesTile;
    } cases[] = {{R"("tType": 3)", "", none, false},
                 {R"("sType": 1, "tType": 3)", "", release, true},
                 {R"("sType": 1, "tType": 23)", "", release, true},
                 {R"("sType": 1, "tType": 1)", "", none, false},
                 {R"("sType": 1, "tType": 2, "mType": 11)", R"("massive": "")", zoneGivenUp, true},
                 {R"("sType": 1, "mType": 14)", "", fogGivenUp, false}};
    for (const auto& each : cases)
    {
        SCOPED_TRACE(each.march);
        MarchInfo& march = setOut(each.march);
        march.treasureColor = 2;
        // Tile, zone and fog are all filled in by hand, so that each row shows what the recall
        // clears and what it leaves.
        world->selfMarchByTile[9] = "a";
        WorldCityInfo& left = world->cityInfo[9];
        left.holdZoneInfo.holdingUid = "ada";
        left.denseFog.setEndTime(epoch);
        push(".retreat", json(R"("uuid": "a", "mt": 1, ..., ...)", homeward(), each.recall));
        EXPECT_EQ(march.displayState, each.display);
        EXPECT_EQ(world->selfMarchByTile.empty(), each.releasesTile);
        EXPECT_EQ(left.holdZoneInfo.isHolding(), each.display != zoneGivenUp);
        EXPECT_EQ(left.denseFog.m_clarFogEndTime == 0, each.display == fogGivenUp);
        // The time comes from the new start and end, 90 - 60 = 30 seconds, not from the "mt" of 1
        // in the push.
        EXPECT_EQ(march.marchTime, 30000);
        EXPECT_EQ(march.treasureColor, 0);
        EXPECT_EQ(row().key, localText("108572"));
    }
}

TEST_F(MarchCourse, AVictoryLeavesTheMarchAtItsTargetOrTurnsItHome)
{
    using enum MarchDisplay;
    constexpr MarchState stays = MarchState::staying;
    constexpr MarchState returns = MarchState::returning;
    const char* fight = R"("fight": "")";
    const struct
    {
        int target;
        int method;
        const char* more;
        MarchDisplay display;
        MarchState state;
        // Counted from `epoch`: 60 keeps the end of the way out and 90 is the end sent for the way
        // home. A battle puts the way home off by 2 seconds, giving 92, and target 9 by 12, giving
        // 102.
        int end; // in seconds
        bool occupies;
        const char* text;
    } cases[] = {{0, 14, "", startClearingFog, stays, 60, false, ""},
                 {1, 7, "", occupy, stays, 60, true, "136010"},
                 {1, 5, "", occupy, stays, 90, false, "136010"},
                 {1, 4, "", startBattle, returns, 92, false, "136010"},
                 {1, 0, "", startBattle, returns, 92, false, "136001"},
                 {1, 8, "", startBattle, returns, 8, false, "136001"},
                 {1, 9, "", none, MarchState::outbound, 60, false, ""},
                 {2, 0, "", occupy, stays, -10, true, "136001"},
                 {2, 11, R"("fight": "", "holdtile": "")", startBattle, returns, 60, true, "136001"},
                 {4, 0, "", none, stays, 60, false, ""},
                 {5, 0, R"("t1": 3)", MarchDisplay::remove, returns, 90, false, ""},
                 {9, 6, "", startBattle, returns, 102, false, "136001"},
                 {15, 6, "", startBattle, returns, 92, false, "136001"},
                 {10, 0, fight, startBattle, stays, 60, false, ""},
                 {18, 0, fight, startBattle, stays, 60, true, "136001"}};
    for (const auto& each : cases)
    {
        SCOPED_TRACE(kinds(each.target, each.method));
        const MarchInfo& march = setOut(kinds(each.target, each.method));
        world->currentStamina = 0;
        push(".win", json(R"("uuid": "a", "o": "Ada", "defTotal": 40, "stamina": 7, ..., ...)", homeward(),
                          each.more));
        // Both values are taken over in every row, even with method 9, where the march stays
        // outbound and its stamina is not taken.
        EXPECT_TRUE(march.battleWon && march.defTotal == 40);
        EXPECT_EQ(march.displayState, each.display);
        EXPECT_EQ(march.stateType, each.state);
        EXPECT_NEAR(march.endTime, epoch + each.end * 1000, 100);
        EXPECT_EQ(world->selfMarchByTile.contains(9), each.occupies);
        EXPECT_EQ(world->currentStamina, each.method == 9 ? 0 : 7);
        EXPECT_EQ(takeHints(), hint(each.text));
    }
}

// The push names the rally's march, which is not known here. The own march with that team takes
// the victory instead, without a new entry, and starts home 2 seconds later, at 62. The fire goes
// to whoever owns tile 9.
TEST_F(MarchCourse, TheVictoryOfARallyGoesToTheOwnMarchInItAndBurnsTheCity)
{
    const MarchInfo& own = setOut(kinds(1, 4) + R"(, "team": "rally")");
    world->cityInfo[9].ownerName = "Bob";
    push(".win", R"("uuid": "rally", "ft": 77, )" + homeward());
    EXPECT_THAT(world->marchInfo, ElementsAre(Key("a")));
    EXPECT_EQ(own.startTime, epoch + 62000);
    EXPECT_EQ(world->playerTileInfo["Bob"].fireTime, 77);
}

TEST_F(MarchCourse, OnlyOwnVictoriesBringSpoilsAndStrongerMonsters)
{
    const auto& wood = GlobalData::shared()->resourceInfo.wood;
    // The foreign victory has to come first: setOut clears neither the wood nor the highest level,
    // so the gains of the own one would still be there.
    for (const bool isOwn : {false, true})
    {
        setOut(kinds(9, 6) + (isOwn ? "" : R"(, "oType": 2)"));
        push(
            ".win",
            R"("uuid": "a", "mId": 1001210, "mchp": 30, "killReward": [{"type": 0, "value": 50, "total": 50}], )" +
                homeward());
        // The monster's remaining strength is shown to everyone, whoever fought it.
        EXPECT_EQ(world->cityInfo[9].fieldMonsterInfo.currentHp, 30);
        EXPECT_EQ(world->maxMonsterLevelKilled, isOwn ? 10 : 0) << "the level of that row";
        EXPECT_EQ(wood, isOwn ? 50 : 0);
    }
}

// The victory is an ally's, so the tile gets his name but does not enter the list of own marches.
TEST_F(MarchCourse, ACampTakesItsZoneAndDigsForTreasure)
{
    Listener news({WorldController::treasureChange});
    const MarchInfo& march = setOut(kinds(2, 11) + R"(, "oType": 1)");
    world->cityInfo[9].holdZoneInfo.holdAllianceName = "ELM";
    // The tile info is text that cannot be parsed. It must clear the old holder without keeping
    // the treasure map in the same push from being read.
    push(".win", R"("uuid": "a", "o": "Cy", "allianceTileInfo": "{broken",
        "treasureMap": {"finishtime": 99, "color": 3, "treasureuuid": "t"})");
    EXPECT_EQ(world->cityInfo[9].ownerName, "Cy");
    EXPECT_FALSE(world->cityInfo[9].holdZoneInfo.isHolded());
    EXPECT_EQ(march.treasureMapFinishTime, 99);
    EXPECT_EQ(news.heard.size(), 1u);
    EXPECT_THAT(world->selfMarchByTile, IsEmpty());
}

// A fight puts the way home off by 2 seconds, 90 + 2 = 92, and without one it ends at 90. With an
// end time of 0 there is no way home: the march is marked as lost and ends at second 12.
TEST_F(MarchCourse, ABeatenMarchTurnsHomeOrEndsWithItsBattle)
{
    const struct
    {
        int target;
        int method;
        std::string more;
        int end;
        bool isWipedOut;
        const char* text;
    } cases[] = {{1, 0, R"("fight": "", "et": 0)", 12, true, "136001"},
                 {14, 4, R"("fight": "", )" + homeward(), 92, false, "136010"},
                 {18, 0, homeward(), 90, false, ""},
                 {1, 8, homeward(), 8, false, "136001"}};
    for (const auto& each : cases)
    {
        SCOPED_TRACE(kinds(each.target, each.method));
        const MarchInfo& march = setOut(kinds(each.target, each.method));
        push(".fail", R"("uuid": "a", )" + each.more);
        EXPECT_EQ(march.stateType, MarchState::returning);
        EXPECT_NEAR(march.endTime, epoch + each.end * 1000, 100);
        EXPECT_EQ(march.battleLost, each.isWipedOut);
        EXPECT_EQ(takeHints(), hint(each.text));
    }
}

TEST_F(MarchCourse, ThePlayerHearsWhoWasFirstAtTheTarget)
{
    push(".compete", json(R"("userName": "Bob", "targetPoint": ?)", at(12, 34)));
    // The tile index is turned back into coordinates for the text. Contains is used because the
    // dialog may hold other texts too.
    EXPECT_THAT(takeDialog(), Contains(localText("137475", {"Bob", " (X:12 Y:34) "})));
}

TEST_F(MarchCourse, SmallPushesChangeWhatIsKnownAndAddNothing)
{
    push(".add", R"("uuid": "b", "oType": 2, "es": {"1": {"st": 1, "et": 2}, "2": {"st": 3, "et": 4}})");
    world->cityInfo[5].ownerName = "Bob";
    // This owner has a city but no player entry, and the pushes must not create one for him. Tile
    // 7 is not known at all.
    world->cityInfo[6].ownerName = "Stranger";
    world->playerTileInfo["Bob"];
    for (const int index : {5, 6, 7})
    {
        server.pushes("push.world.get", json(R"({"pt": 3600, "i": ?})", index));
        server.pushes("push.world.resource.prt", json(R"({"pt_resource": 1800000000, "i": ?})", index));
        server.pushes("push.world.relic.reset.time", json(R"({"rt": 8, "id": ?})", index));
    }
    // Effects are merged by their key: "2" is replaced and "1" keeps its end of 2.
    server.pushes("push.world.tower", R"({"uuid": "b", "es": {"2": {"st": 5, "et": 6}}})");
    server.pushes("push.world.tower", R"({"uuid": "c", "es": {}})");
    frame();
    // Sent in seconds and kept in milliseconds: 3600 becomes 3600000.
    EXPECT_EQ(world->playerTileInfo["Bob"].protectTime, 3600000);
    EXPECT_EQ(world->playerTileInfo["Bob"].resourceProtectTime, epoch);
    EXPECT_EQ(world->cityInfo[5].battleTileInfo.resetTime, 8);
    EXPECT_EQ(world->marchInfo["b"].effects["1"].end, 2);
    EXPECT_EQ(world->marchInfo["b"].effects["2"].end, 6);
    // Two tiles, one player and one march, as before the pushes. A sum above 4 means that one of
    // them created an entry.
    EXPECT_EQ(world->cityInfo.size() + world->playerTileInfo.size() + world->marchInfo.size(), 4u);
}

// A kind already in the army takes the new free count, 12, but keeps its own speed of 4 over the 9
// in the push. An unknown kind is added with what the push says. Each of the two brings one tip.
TEST_F(MarchCourse, GhostsJoinTheArmy)
{
    Listener tips({"DELAY_TIME_COMMON_TIPS"});
    auto& army = GlobalData::shared()->armyMap;
    army["107400"].speed = 4;
    server.pushes("push.add.whitewalker", R"({"whiteArray": [
        {"armyId": 107400, "armyNum": 2, "free": 12, "armyObj": {"id": 107400, "speed": 9}},
        {"armyId": 107401, "armyNum": 3, "free": 3, "armyObj": {"id": 107401, "speed": 9}}]})");
    frame();
    EXPECT_EQ(std::pair(army["107400"].free, army["107400"].speed), std::pair(12, 4));
    EXPECT_EQ(std::pair(army["107401"].free, army["107401"].speed), std::pair(3, 9));
    EXPECT_EQ(tips.heard.size(), 2u);
}
