/*
 * Plays the game against the local server and checks that both agree on what the player owns. The
 * tests change the saved player, log in, act through the game's controllers or send raw commands,
 * let time pass, and often log in again, which replaces the game's own view with the server's. A
 * difference then shows that one side reckoned wrongly. The last tests go to the server directly:
 * broken reply files, requests sent twice, and a king looked up in each kingdom.
 */
#include "Ext/Everyday.h"
#include "Net/command/ArmyCommands.h"
#include "controller/FunBuildController.h"
#include "controller/QueueController.h"
#include "controller/SeaMonsterController.h"
#include "controller/ToolController.h"
#include "engine/files/JsonItem.h"
#include "engine/platform/JavaBridge.h"
#include "kit/Ask.h"
#include "kit/Player.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"

#include <unistd.h>

namespace
{
constexpr int ironMine = 414000;
// A building's id is its kind times 1000 plus its place: the mine 414000 at place 41 becomes
// 414000041.
constexpr int newMine = 414000041;
constexpr int newMill = 413000040;
constexpr int academy = 403000003;
constexpr int castle = 400000000;
constexpr int tent = 410000038;

constexpr int secondBuilder = 1102;
constexpr int training = 4201;

// An item that takes 300 seconds off a job, as the test of the queues shows.
constexpr int fiveMinutes = 200201;
constexpr int shield = 200601;
constexpr int leather = 200701;

class LocalServer : public Player
{
protected:
    static FunBuildController* buildings() { return FunBuildController::getInstance(); }
    static QueueController* queues() { return QueueController::getInstance(); }
    static ToolController* tools() { return ToolController::getInstance(); }
    static GlobalData* global() { return GlobalData::shared(); }

    // Spends six seconds more than asked for, on requests before the wait and on replies after it,
    // so tests should not count on the exact second.
    void letPass(Seconds time)
    {
        pass(1s);
        wait(time);
        pass(5s);
    }
    // Compares everything the player has before and after a new log-in. The entry named by except
    // is left out on both sides, for what is known to be drawn differently.
    void expectTheSameAfterALogIn(const std::string& except = "")
    {
        // Lets requests that are still under way finish; otherwise the snapshot could lack a
        // change that the server has already made.
        pass(3s);
        Belongings left = belongings();
        logInAgain();
        Belongings found = belongings();
        left.erase(except);
        found.erase(except);
        EXPECT_EQ(found, left);
    }
};

// Leaves the city with several things going on at once: a mine under construction, a castle being
// upgraded, an opened tile and a shield. All must be found again with the same end times, and
// later end correctly whether the player watches or not.
TEST_F(LocalServer, ANewLogInFindsTheCityAsItWasLeft)
{
    Server::changesPlayer(R"({"effectState": {"500000": "${now+7200000}"}})");
    logInAgain();
    ASSERT_TRUE(buildings()->startOpenFunBuild(413000, 40, 0, false, 0, 0));
    letPass(20s);
    ASSERT_EQ(record(newMill).level, 1);
    EXPECT_GT(record(newMill).para1, 0) << "it yields nothing";
    // The mine and the castle are in work at the same time below, which takes a second builder.
    queues()->rentQueue(secondBuilder, 1, false);
    pass(1s);
    ASSERT_TRUE(buildings()->startOpenFunBuild(ironMine, 41, 0, false, 0, 0));
    ASSERT_TRUE(buildings()->startUpFunBuild(castle, 0, false, 0));
    ASSERT_TRUE(buildings()->startOpenTile(9985, 0, 0));
    pass(9s); // what lay there is shown before the player has it
    tools()->buyTool(shield, 1);
    pass(1s);
    tools()->useTool(shield);
    pass(1s);
    sayYes(); // the beginner's still holds
    ASSERT_TRUE(buildings()->costCD(newMine, std::to_string(fiveMinutes), 0, 1));
    pass(1s);
    // Read after the five minutes were taken off, so the log-in has to bring back the shortened
    // time. The values are copied here because record() will show the new state afterwards.
    const double mineReady = record(newMine).updateTime;
    const double shieldEnd = global()->statusEndTimes.at(500001);
    const auto power = global()->playerInfo.buildingPower;

    expectTheSameAfterALogIn("building 414000041"); // a city that is entered draws a site at level 1
    EXPECT_EQ(record(newMine).state, FunBuildInfo::constructing);
    EXPECT_EQ(record(newMine).updateTime, mineReady);
    EXPECT_EQ(record(castle).state, FunBuildInfo::upgrading);
    EXPECT_EQ(global()->statusEndTimes[500001], shieldEnd);
    EXPECT_EQ(global()->playerInfo.buildingPower, power);
    EXPECT_TRUE(buildings()->bigTileOpen(17));

    // One job ends before the player's eyes, the other while he is away.
    letPass(Seconds(mineReady - worldTime()));
    EXPECT_EQ(record(newMine).level, 1);
    EXPECT_EQ(record(castle).level, 8);
    wait(2h);
    logInAgain();
    EXPECT_EQ(record(newMine).state, FunBuildInfo::idle);
    EXPECT_EQ(record(castle).state, FunBuildInfo::idle);
    EXPECT_EQ(record(castle).level, 9);
}

// Both ways of getting rid of a building are compared by all the player's belongings, so a price
// not given back would show as well as a building or queue left over.
TEST_F(LocalServer, WhatIsCancelledOrDemolishedLeavesNothingBehind)
{
    const Belongings before = belongings();
    ASSERT_TRUE(buildings()->startOpenFunBuild(ironMine, 41, 0, false, 0, 0));
    pass(4s);
    // The queue is found by the building's id, since the queue's own number depends on which
    // builder took the job.
    queues()->startCancelQueue(queues()->getQueueQidByKey(std::to_string(newMine)));
    pass(4s);
    EXPECT_EQ(belongings(), before);

    ASSERT_TRUE(buildings()->startDestroyBuild(tent));
    // Checked once while the demolition is still going on and once more after its end, so the
    // log-in must restore the unfinished job too.
    expectTheSameAfterALogIn();
    letPass(30s);
    EXPECT_FALSE(global()->buildingMap.contains(tent));
    expectTheSameAfterALogIn();
}

// An attack takes a fifth of the wood that lies above the protected amount. With 10000 wood of
// which 5000 are safe, 1000 would be lost.
TEST_F(LocalServer, TheDepotKeepsWhatItsPanelPromises)
{
    const ResourceInfo& stock = global()->resourceInfo;
    // Worked out before the depot is built; later safeWood could already hold the depot's share,
    // which would then count twice.
    const int safe = stock.safeWood + 4000 + 300; // what the first level adds, and a status
    buildings()->startOpenFunBuild(FunBuildController::depot, 13, 100, false, 0, 0);
    pass(3s);
    // A copy is needed, because stock is a reference and changes with the attack.
    const int wood = stock.wood;
    Server::happens("attack", R"({"seconds": 2, "power": 20000})");
    letPass(3s);
    EXPECT_EQ(wood - stock.wood, (wood - safe) / 5);
}

// Covers two refunds. In the first, gold makes up for missing wood and the cancelled job returns
// the full price in wood; in the second, part of the soldiers are finished and only the rest is
// refunded.
TEST_F(LocalServer, ACancelledJobGivesBackWhatItHasNotMadeAndWhatGoldHasPaidFor)
{
    constexpr const char* rider = "107100";
    constexpr const char* militia = "107000";
    Server::changesPlayer(R"({"resource": {"wood": 10, "food": 52000}})");
    logInAgain();
    const int price = global()->armyMap.at(rider).wood;
    ASSERT_GT(price, 0);
    (new TrainSoldierCommand(rider, 10, true))->sendAndRelease();
    pass(1s);
    // The 10 wood at hand are used up and gold pays for the remainder of the price.
    EXPECT_EQ(global()->resourceInfo.wood, 0);
    queues()->startCancelQueue(queues()->getQidByType(QueueInfo::cavalry));
    pass(4s);
    // All ten riders are given back at full price, the share bought with gold included.
    EXPECT_EQ(global()->resourceInfo.wood, 10 * price);

    // Half of the militia is out of the barracks.
    letPass(10min);
    Server::changesPlayer(R"({"resource": {"wood": 50000}})");
    logInAgain();
    const int soldiers = global()->armyMap.at(militia).free;
    (new TrainSoldierCommand(militia, 20, false))->sendAndRelease();
    pass(1s);
    // The price actually taken, from which the refund below is reckoned.
    const int paid = 50000 - global()->resourceInfo.wood;
    ASSERT_GT(paid, 0);
    const QueueInfo& barracks = global()->queueMap.at(training);
    wait(Seconds((barracks.updateTime - barracks.startTime) / 2));
    pass(16s); // the barracks ask once for each soldier's time
    queues()->startCancelQueue(training);
    pass(4s);
    const int made = global()->armyMap.at(militia).free - soldiers;
    // The bounds make sure that the job was cut off in the middle; with none or all of the 20
    // made, the share would not be tested.
    EXPECT_GT(made, 5);
    EXPECT_LT(made, 18);
    // Only the soldiers already made stay paid for: if 20 cost 1000 and 10 are made, 500 come back
    // and 49500 are left.
    EXPECT_EQ(global()->resourceInfo.wood, 50000 - paid * made / 20);
    expectTheSameAfterALogIn();
}

// The player starts with the day's tries partly used. The change of day must reach the running
// game by itself for the VIP points and the kraken, while the free prayer is checked after a
// log-in.
TEST_F(LocalServer, EachDayBringsItsOwn)
{
    Server::changesPlayer(R"({"user": {"krakenCnt": 3}, "pray": {"prayCount": 3}})");
    logInAgain();
    const int points = global()->playerInfo.vipPoints;
    EXPECT_EQ(SeaMonsterController::getInstance()->m_krakenCnt, 3);
    EXPECT_FALSE(global()->sacrificeInfo.canFreePray());
    letPass(24h);
    EXPECT_EQ(global()->playerInfo.vipPoints, points + 20);
    EXPECT_EQ(SeaMonsterController::getInstance()->m_krakenCnt, 0);
    const double tomorrow = global()->nextDayTime;
    logInAgain();
    EXPECT_TRUE(global()->sacrificeInfo.canFreePray());
    // The running game had already moved on to the next day's end, and the server has to name the
    // same moment.
    EXPECT_EQ(global()->nextDayTime, tomorrow);
}

// Four quite different commands each use up one item, and each must count towards the same daily
// task, once out of three.
TEST_F(LocalServer, WhateverUsesAnItemIsATaskOfTheDay)
{
    const std::tuple<int, const char*, const char*> orders[] = {
        {200032, "build.move", R"({"pos1": 32, "pos2": 33})"},
        {200021, "user.modify.nickName", R"({"nickName": "Alder"})"},
        {200026, "pic.change", R"({"pic": "g008"})"},
        {200011, "chat.notice", R"({"msg": "Hello", "usePoint": 0})"},
    };
    for (const auto& [item, command, params] : orders)
    {
        // The task's count belongs to the player, so without a fresh one the second order would
        // show 2 and not 1.
        Server::forgetsPlayer();
        Server::changesPlayer(json(R"({"items": [{"itemId": ?, "count": 1}]})", item));
        askServer(command, params);
        EXPECT_THAT(askServer("daily.quest.ls"),
                    testing::HasSubstr(R"("id":8300005,"totalTimes":3,"times":1)"))
            << command;
    }
}

// Speeds up the training and starts a material in the same breath. Each reply must change its own
// queue and leave the other alone.
TEST_F(LocalServer, EachKindOfQueueIsAnsweredAsItself)
{
    const double trained = global()->queueMap.at(training).updateTime;
    queues()->startCCDQueue(training, std::to_string(fiveMinutes), false, 0, "", 1, "", 1);
    tools()->startMakeTool(leather);
    expectTheSameAfterALogIn();
    // The five-minute item must take off exactly 300 seconds, also as the server sees it after the
    // log-in.
    EXPECT_EQ(global()->queueMap.at(training).updateTime, trained - 300);

    // A material waits until it is fetched.
    letPass(10min);
    logInAgain();
    // Found by its kind, as the number of the queue is not known beforehand.
    queues()->autoHavestMateTool(queues()->getQidByType(QueueInfo::materials), 0);
    pass(1s);
    EXPECT_EQ(tools()->getToolInfoById(leather).getCNT(), 1);
}

// The game starts the upgrade although the food falls short, so the refusal must come from the
// server. The wood would suffice, and it must not be taken on its own.
TEST_F(LocalServer, WhatThePlayerCannotPayInFullCostsHimNothing)
{
    Server::changesPlayer(R"({"resource": {"food": 10}})");
    ASSERT_TRUE(buildings()->startUpFunBuild(academy, 0, false, 0));
    pass(1s);
    // Drops what the game assumed when it started the upgrade; the checks below see the server's
    // state.
    logInAgain();
    EXPECT_EQ(record(academy).state, FunBuildInfo::idle);
    EXPECT_EQ(global()->resourceInfo.wood, 52000);
    EXPECT_EQ(global()->resourceInfo.food, 10);
}

using LocalServerFiles = Game;

// Three files are read from one folder, the middle one cut off. The first file wins for a key that
// occurs twice, the third is still read after the broken one, and an unknown key gets an error.
TEST_F(LocalServerFiles, AFaultInOneSilencesNoOther)
{
    // The process id keeps runs at the same time out of each other's folder.
    const auto folder = std::filesystem::temp_directory_path() / ("server-" + std::to_string(getpid()));
    std::filesystem::create_directories(folder / "replies");
    // The stream is a temporary that closes at the end of the statement, so the text is on disk
    // before anything asks for it.
    std::ofstream(folder / "replies/a.json") << R"({"twice": {"from": "a"}})";
    std::ofstream(folder / "replies/b.json") << R"({"broken": )";
    std::ofstream(folder / "replies/c.json") << R"({"twice": {"from": "c"}, "once": {"from": "c"}})";
    const auto answer = [&](const std::string& key)
    {
        return JavaBridge::call<std::string>(
            {"server/OtherServer", "answer", "(Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;"}, "",
            folder.string(), key);
    };

    EXPECT_EQ(answer("twice"), R"({"from":"a"})");
    EXPECT_EQ(answer("once"), R"({"from":"c"})");
    EXPECT_EQ(answer("nowhere"), R"({"errorCode":"E100000"})");
    std::filesystem::remove_all(folder);
}

/** Who has missed a reply asks again. He hears how things stand, and pays and gets nothing more. */
TEST_F(LocalServerFiles, ARequestThatIsRepeatedCountsOnce)
{
    // One line of the table. The player is reset for each, so whatever the request needs has to
    // come from the changes in player or from the request sent before it.
    struct Request
    {
        const char* key;
        const char* params;
        const char* player = "{}"; // what he has before
        const char* before = "";   // a request that it follows; "UUID" is the one of its answer
        const char* beforeParams = "{}";
    };
    // Every entry must succeed and change something when first sent. One that the fresh player
    // cannot carry out needs more in its later fields, as the retreat needs a march to call back.
    const Request requests[] = {
        {"build.create", R"({"itemId": 414000, "pos": 41, "gold": 0})"},
        {"build.upgrade", R"({"uuid": "403000-3", "gold": 0})"},
        {"build.destroy", R"({"uuid": "413000-32"})"},
        {"build.set_lock_state", R"({"uuid": "427000-22"})"},
        {"tile.open", R"({"pos": 9985, "gold": 0})"},
        {"science.research", R"({"itemId": "730000", "gold": 0})"},
        {"queue.ccd", R"({"qUUID": "q3", "itemUUID": "", "isGold": 20})"},
        {"queue.cancel", R"({"uuid": "q3"})"},
        {"queue.cancel", R"({"uuid": "q1"})", "{}", "build.upgrade", R"({"uuid": "403000-3", "gold": 0})"},
        {"tool.queue.buy", R"({"num": 3})"},
        {"world.march.retreat", R"({"uuid": "UUID", "itemUUid": "item-200010"})", "{}", "world.march",
         R"({"type": 0, "point": 612935, "soldiers": {"107200": 10}})"},
        {"world.user.rcr", "{}", R"({"world": {"point": 0}})"},
        {"fetch.first.dragon.egg", "{}", R"({"user": {"dragonEggFetchTime": 1}})"},

        {"task.reward.get", R"({"id": "2200101"})"},
        {"task.reward.get", R"({"id": "2600102"})", R"({"ckfTask": [{"id": "2600102", "state": 1, "num": 10,
            "currPhase": 1, "maxPhase": 3, "reward": [{"type": 5, "value": 20}]}]})"},
        {"quest.stage.rd", "{}", R"({"taskCompleteNum": 18})"},
        {"quest.stage.rd", "{}", R"({"taskCompleteNum": 21, "mixedInfo": {"taskCompleteId": 2400005}})"},
        {"achieve.reward", R"({"id": "260101"})"},
        {"signIn.reward", R"({"vip": 0})"},
        {"fresh.signIn", "{}"},
        {"levelUp.reward", R"({"level": 3})", R"({"lord": {"levelUp": 2}})"},
        {"daily.quest.reward", "{}", "{}", "science.research", R"({"itemId": "730000", "gold": 0})"},
        {"al.signreward", R"({"condition": "5"})"},
        {"al.contribution.accept", R"({"greenState": 0})"},
        {"daily.reward.tile.get", "{}"},
        {"territory.flag.create", R"({"point": 623750, "flag": "FR"})",
         R"({"alliance": {"rank": 5}, "user": {"gold": 90000}})"},
        {"mine.dig", "{}"},
        {"mine.bind", "{}"},
        {"invite.reward", R"({"count": 1})"},
        {"invite.reward", R"({"uid": "1000002", "rewardlevel": "10"})"},
        {"treasuremap.destroy", R"({"treasureuuid": "t1"})",
         R"({"treasureMap": [{"uuid": "t1", "treasureId": 200042}],
            "items": [{"itemId": 200042, "count": 2, "uuid": "maps"}]})"},
        {"pay", R"({"orderId": "A1", "itemId": "9001"})"},
        {"mCard.reward", R"({"itemId": "9005"})", R"({"monthLyCards": [{"itemId": "9005", "available": 1,
            "count": 30, "reward": [{"type": 5, "value": 100}]}]})"},
        {"mCard.reward", R"({"itemId": "9005"})", R"({"monthLyCards": [{"itemId": "9005", "available": 1,
            "times": 29, "count": 30, "reward": [{"type": 5, "value": 100}]}]})"},

        {"lottery.start", R"({"type": 1})", R"({"lottery": {"times1": 2}})"}, // the chest, which deals cards
        {"lottery.start", R"({"type": 2, "position": 4})",
         R"({"lottery": {"type": 2, "lotteryInfo": "0:5000|3:5000|5:30"}})"},

        {"trial.start", R"({"type": 2})"},
        {"trial.atk", R"({"ids": "1|2", "gold": 1})",
         R"({"trialField": {"freeAtk": 5, "blood": 60, "monster": "137601", "screen": "0|0|1|2|0|1|1|2|2|2|1|0|0|1|2|0"}})"},
        {"trial.buy", "{}", R"({"trialField": {"blood": 60, "monster": "137601"}})"},
        {"trial.reward", "{}", R"({"trialField": {"rewardMonster": "137601"}})"},
        {"trial.finish", "{}", R"({"trialField": {"blood": 60, "monster": "137601"}})"},
    };
    for (const Request& request : requests)
    {
        SCOPED_TRACE(std::string(request.key) + request.params);
        // Forget first, then change: the other way round the changes of this entry would be lost.
        Server::forgetsPlayer();
        Server::changesPlayer(request.player);
        std::string params = request.params;
        if (*request.before)
        {
            const std::string answer = askServer(request.before, request.beforeParams);
            // A failure in the preparing request is reported here; otherwise it would only show as
            // a puzzling failure of the real one.
            EXPECT_EQ(answer.find("errorCode"), std::string::npos) << answer;
            const JsonRoot told = JsonItem::parse(answer);
            // Only entries with a preceding request get here. That matters for queue.ccd, whose
            // parameter names contain the same four letters and must stay as they are.
            if (const size_t place = params.find("UUID"); place != std::string::npos)
                params.replace(place, 4, JsonItem::getText(JsonItem::getItem(told, "reply"), "uuid"));
        }
        // The whole saved player is compared, so a side effect in any part of it counts, not just
        // the expected reward.
        const std::string before = Server::player();
        EXPECT_EQ(askServer(request.key, params).find("errorCode"), std::string::npos);
        const std::string after = Server::player();
        EXPECT_TRUE(after != before) << "it does nothing";
        // The repeated request must be answered without an error as well; refusing it would leave
        // the player without the reply he missed.
        EXPECT_EQ(askServer(request.key, params).find("errorCode"), std::string::npos);
        EXPECT_TRUE(Server::player() == after) << "it counts twice";
    }
}

// Takes a king from the list of officers and asks for his profile by uid. Name and kingdom must
// agree in both answers, for kingdom 1 as for kingdom 2.
TEST_F(LocalServer, AKingIsKnownInEveryKingdom)
{
    for (const int kingdom : {1, 2})
    {
        SCOPED_TRACE(kingdom);
        const JsonRoot told =
            JsonItem::parse(askServer("kingdom.officers", json(R"({"serverId": ?})", kingdom)));
        const JsonItem* officers = JsonItem::getItem(JsonItem::getItem(told, "reply"), "officers");
        // The king is the last entry of the list.
        const JsonItem* king = JsonItem::getItem(officers, JsonItem::getSize(officers) - 1);
        const std::string uid = JsonItem::getText(king, "uid");
        const JsonRoot profile = JsonItem::parse(askServer("get.user.info", json(R"({"uid": ?})", uid)));
        const JsonItem* shown = JsonItem::getItem(profile, "reply");
        EXPECT_EQ(JsonItem::getText(shown, "name"), JsonItem::getText(king, "name"));
        EXPECT_EQ(JsonItem::getInt(shown, "serverId"), kingdom);
    }
}
} // namespace
