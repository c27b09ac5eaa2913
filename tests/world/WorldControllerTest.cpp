/*
 * Checks the world's data without looking at the map: what is filled at log-in, what is kept or
 * dropped on leaving, returning and logging out, and how the clock, the limit on marches and
 * homecoming troops change it. Marches are tied to the rows in queueMap and to selfMarchByTile,
 * and several tests check that these go together. Server data is handed in directly or as replies,
 * and a frame or some time passes where the world updates itself.
 */
#include "kit/Find.h"
#include "kit/Listener.h"
#include "kit/World.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/InitData.h"
#include "Net/command/LogoutCommand.h"
#include "controller/GeneralManager.h"
#include "controller/LocalController.h"
#include "engine/text/SystemLabel.h"
#include "model/FunBuildInfo.h"
#include "model/GeneralInfo.h"
#include "model/QueueInfo.h"
#include "view/popup/dialogs/YesNoDialog.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Key;
using testing::Pair;

using WorldModel = World;

TEST_F(WorldModel, TheLogInBringsTheCityAndItsMarchesAndTheLogOutTakesThemAway)
{
    // Both messages carry this same time. The clock starts at 500 s and runs on for the 20 s of
    // loading, so 520000 ms are expected; initWorld must not set it back to the older value.
    const long long sent = secondsIn(500);
    InitData::initTime(serverData(json(R"({"db_timezone_offset": ?})", sent)));
    wait(20s); // until the loading scene comes to the world
    InitData::initWorld(serverData(json(R"({"db_timezone_offset": ?, "world": {"point": 1204,
        "stamina": 40, "m": [{"uuid": "a", "sType": 1, "dp": 9}, "junk", {"uuid": "b", "oType": 2}]}})",
                                        sent)));
    EXPECT_EQ(world->getTime(), epoch + 520000);
    EXPECT_EQ(world->selfCityPoint, Point(2, 1));
    // The entry "junk" is not a record and has to be skipped without losing "b" after it. Of the
    // two marches kept, "b" has owner type 2 and does not count as the player's own.
    EXPECT_THAT(world->marchInfo, ElementsAre(Key("a"), Key("b")));
    EXPECT_EQ(world->getCurrentMarchCount(), 1);
    // Fills the remaining fields, so that the checks after the log-out find something that was
    // really cleared.
    tile(5, R"("t": 1, "o": "Bob")");
    world->favoriteInfo[5].name = "Bob's";
    world->openTileAfterLoad = 5;
    world->gotoX = 300;

    LogoutCommand::resetClient(false);
    EXPECT_THAT(world->marchInfo, IsEmpty());
    EXPECT_THAT(world->selfMarchByTile, IsEmpty());
    EXPECT_THAT(world->playerTileInfo, IsEmpty());
    EXPECT_THAT(world->favoriteInfo, IsEmpty());
    EXPECT_EQ(world->currentStamina, -1);
    EXPECT_EQ(world->openTileAfterLoad, -1);
    EXPECT_EQ(world->gotoX, 300) << "what was typed to go to stays";
}

// The rally belongs to someone else but stays, because the own march names it as its team. The
// member names the same team and still goes, as does the entry with an empty uuid, although it is
// marked as the player's own.
TEST_F(WorldModel, LeavingTheMapKeepsOwnMarchesAndTheirRallies)
{
    march("own", R"("mType": 4, "team": "rally")");
    march("rally", R"("oType": 1, "mType": 4, "team": "rally")");
    march("member", R"("oType": 1, "mType": 4, "team": "rally")");
    march("stranger", R"("oType": 2)");
    march("", R"("oType": 0)");
    tile(5, R"("t": 2)");
    world->purge();
    EXPECT_THAT(world->marchInfo, ElementsAre(Key("own"), Key("rally")));
    EXPECT_THAT(world->cityInfo, IsEmpty());
}

// Three own marches of different kinds stand on tiles, each with a row in the queues. The list
// that arrives on return knows none of them, so their rows must end and the tile index must be
// emptied, while the research goes on.
TEST_F(WorldModel, ComingBackEndsTheRowsOfAllMarchesAndNoOthers)
{
    auto& queues = GlobalData::shared()->queueMap;
    march("camper", R"("sType": 1, "tType": 2, "dp": 5)");
    march("holder", json(R"("sType": 1, "tType": 2, "mType": 11, "dp": 6, "et": ?)", msIn(60)));
    march("clearer", R"("sType": 1, "mType": 14, "dp": 7)");
    // A row of another type, still running with a time of 5, shows that the clean-up picks out
    // marches and does not clear the whole queue.
    queues[3701].type = QueueInfo::research;
    queues[3701].uuid = "research";
    queues[3701].updateTime = 5;

    world->doWhenBackToGame(serverData(R"({"m": [{"uuid": "new", "et": 9}]})")->getArray("m"), false);
    std::vector<std::string> running;
    for (const auto& [qid, queue] : queues)
        if (queue.updateTime > 0)
            running.push_back(queue.uuid);
    EXPECT_THAT(running, ElementsAre("new", "research"));
    EXPECT_THAT(world->marchInfo, ElementsAre(Key("new")));
    EXPECT_THAT(world->selfMarchByTile, IsEmpty());
}

TEST_F(WorldModel, TheFightForTheThroneFollowsTheClock)
{
    world->updateWorldActivityTime(serverData(
        json(R"({"t": 0, "opt": ?, "st": ?, "et": ?})", secondsIn(10), secondsIn(20), secondsIn(30))));
    using enum WorldActivityState;
    // Opening, start and end lie at 10, 20 and 30 seconds. The first is checked from 1 second
    // before and 1 second after, the others 1 second after; past the end the state is open again.
    const std::pair<int, WorldActivityState> course[] = {
        {9, announced}, {11, open}, {21, running}, {31, open}};
    for (const auto& [second, state] : course)
    {
        world->resetTime(epoch + second * 1000);
        // Setting the clock does not change the state by itself; the world works it out in the
        // next frame.
        frame();
        EXPECT_EQ(world->worldActivities[WorldActivityType::throne].state, state) << second;
    }
}

TEST_F(WorldModel, TheAlertShowsOnceEveryDrillGroundHasAMarchOut)
{
    // One unlocked building allows one march, which is the "1" in the advice. The stranger's march
    // does not use it up, so the first attempt brings no alert.
    GlobalData::shared()->buildingMap[427000017].isUnlocked = true;
    march("stranger", R"("oType": 2)");
    world->openMarchDeploy(at(110, 100), 0);
    EXPECT_FALSE(dynamic_cast<YesNoDialog*>(top()));

    // An own march counts against the limit in state 2 as well, as long as its end time is ahead.
    march("own", json(R"("sType": 2, "et": ?)", msIn(60)));
    world->openMarchDeploy(at(110, 100), 0);
    pass(500ms);
    picture("MarchAlert");
    const auto textOf = [](SystemLabel* label) { return std::string(label->getString()); };
    const std::string advice = localText("108863", {"1", CCCommonUtils::getNameById("731000")});
    // The advice names the research 731000, the first in the list below. Once all four have level
    // 1 there is none left to name, and another text gives just the number.
    EXPECT_THAT(findAll<SystemLabel>(top()),
                testing::Contains(testing::ResultOf(textOf, testing::StartsWith(advice))));

    closeAll();
    for (const int research : {731000, 731600, 733200, 734800})
        GlobalData::shared()->scienceInfo.itemMap[research].level = 1;
    world->showMarchAlert(5);
    EXPECT_THAT(findAll<SystemLabel>(top()),
                testing::Contains(testing::ResultOf(textOf, localText("108867", {"5"}))));
}

// Two homecoming marches wait for answers to the same command. Each answer is matched by its uuid,
// so they may arrive in any order and one may fail without touching the other.
TEST_F(WorldModel, EachMarchThatComesHomeTakesItsOwnAnswer)
{
    GlobalData* global = GlobalData::shared();
    global->playerInfo.gold = 10;
    global->generalMap["g1"].status = 2;
    auto& positions = GeneralManager::getInstance()->m_generalPositions;
    // Places 1 and 3 are free and 2 is taken, which leaves room for two more generals.
    positions = {{1, ""}, {2, "g0"}, {3, ""}};
    const Listener back({WorldController::troopsBack});
    world->updateTroop("a");
    world->updateTroop("b");
    ASSERT_EQ(server.sent("common.res.syn").size(), 2u);

    // The failed answer also carries gold, and it must be ignored whole: no 99 gold, no notice
    // that troops are back and no dialog.
    reply("common.res.syn", R"({"uuid": "b", "errorCode": "E1", "gold": 99, "soldiers": []})");
    EXPECT_EQ(global->playerInfo.gold, 10);
    EXPECT_THAT(back.heard, IsEmpty());
    EXPECT_FALSE(top());

    reply("common.res.syn",
          R"({"uuid": "a", "gold": 25, "soldiers": [], "generals": ["g1", "", "g2", "g3"]})");
    EXPECT_EQ(global->playerInfo.gold, 25);
    EXPECT_EQ(back.heard.size(), 1u);
    // g1 takes place 1, the empty name is skipped, g2 takes place 3 and g3 finds none free. g2 is
    // placed although generalMap does not know it, and no entry may be created for it there.
    EXPECT_THAT(positions, ElementsAre(Pair(1, "g1"), Pair(2, "g0"), Pair(3, "g2")));
    EXPECT_EQ(global->generalMap["g1"].status, 0);
    EXPECT_FALSE(global->generalMap.contains("g2"));
    // The reference leads to the manager's own map, which is shared, so it is emptied for the
    // tests that follow.
    positions.clear();
}
