/*
 * Checks the state that the game keeps of its world and players: the clock, the rules of each
 * store, the records filled from server messages, and the short forms of numbers. The fixture
 * stops the clock at a fixed second, so time moves only when a test says so, and afterwards it
 * empties the shared GlobalData, which would otherwise carry one test's player into the next.
 * Records are filled from JSON that serverData turns into the game's own data.
 */
#include "Ext/CC_ITOA.h"
#include "controller/LocalController.h"
#include "engine/base/Clock.h"
#include "engine/files/UserDefaults.h"
#include "kit/ServerData.h"
#include "model/GlobalData.h"
#include "model/OfficeInfo.h"
#include "model/PlayerRankInfo.h"
#include "model/QueueInfo.h"
#include "model/ServerInfo.h"
#include "model/ServerTime.h"
#include "model/UserPlatformInfo.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace
{
class GameState : public testing::Test
{
protected:
    GameState() { Clock::stopAt(5000); }
    ~GameState() override
    {
        // Runs while the pool still lives, since members are destroyed only after this body.
        global()->purgeData();
        Clock::start();
    }
    static GlobalData* global() { return GlobalData::shared(); }

    AutoreleasePool pool;
};
} // namespace

TEST_F(GameState, TheWorldClockRunsByTheDevices)
{
    global()->setWorldTime(1000000, 8);
    Clock::pass(60);
    // 60 seconds after 1000000 the time stamp is 1000060. World time adds the zone, 8 times 3600 =
    // 28800, and so does changeTime: 100 becomes 28900, but a negative time becomes 0 and not
    // 28795. renewTime goes the other way and takes milliseconds: 28800000 less eight hours is 0.
    EXPECT_EQ(global()->getTimeStamp(), 1000060);
    EXPECT_EQ(global()->getWorldTime(), 1028860);
    EXPECT_EQ(global()->changeTime(100), 28900);
    EXPECT_EQ(global()->changeTime(-5), 0);
    EXPECT_EQ(global()->renewTime(28800000), 0);
}

TEST_F(GameState, HowLongUntilThenIsTheSameInEachTimeZone)
{
    for (const int zone : {-5, 8})
    {
        SCOPED_TRACE(zone);
        global()->setWorldTime(1000000, zone);
        EXPECT_EQ(secondsUntil(1000090.7), 90);
        EXPECT_EQ(secondsUntil(999990), -10);
        EXPECT_EQ(secondsSince(999990), 10);
        QueueInfo job;
        // The record holds a time of the world clock, so the zone has to be added first: 1000030
        // becomes 982030 in zone -5, and 30 seconds are left in both zones.
        job.updateTime = global()->changeTime(1000030);
        EXPECT_EQ(secondsLeft(job), 30);
        // A time that was never told has long passed, on the clock that the players read.
        EXPECT_EQ(secondsSince(0), 1000000 + zone * 3600);
    }
}

TEST_F(GameState, TheStoreDecidesHowPlayersLogIn)
{
    // The prefix alone is not enough: "cn_" with nothing behind it counts as no Chinese store,
    // while "cn1" counts as one and still needs no log-in. An account can also be fixed outside
    // China, as with "common".
    static constexpr struct
    {
        const char* channel;
        bool google, china, login, logout, fixedAccount;
    } stores[] = {
        {"market_global", true, false, false, false, false}, {"cn1", false, true, false, false, false},
        {"tencent", false, true, true, false, true},         {"cn_360", false, true, true, true, true},
        {"cn_mi", false, true, true, false, true},           {"common", false, false, false, false, true},
        {"cn_", false, false, false, false, false},
    };
    for (const auto& store : stores)
    {
        GlobalData* game = global();
        game->publishChannel = store.channel;
        EXPECT_EQ(GlobalData::isGoogle(), store.google) << store.channel;
        EXPECT_EQ(game->isChinaPlatForm(), store.china) << store.channel;
        EXPECT_EQ(game->needLogin(), store.login) << store.channel;
        EXPECT_EQ(game->needLogout(), store.logout) << store.channel;
        EXPECT_EQ(game->cantSwtichAccount(), store.fixedAccount) << store.channel;
    }
}

TEST_F(GameState, LoggingOutForgetsThePlayer)
{
    global()->playerInfo.uid = "1";
    global()->initFinished = true;
    global()->purgeData();
    EXPECT_EQ(global()->playerInfo.uid, "");
    EXPECT_FALSE(global()->initFinished);
    // Forgetting does not mean false everywhere: this one has to be true for the next player.
    EXPECT_TRUE(global()->showDailyRewardPending);
}

TEST_F(GameState, AMessageUpdatesWhatItSaysOfAPlayer)
{
    PlayerInfo player;
    player.updateInfo(
        serverData(R"({"name": "Ann", "pic": "g008", "armyPower": "500", "battleWin": 3, "battleLose": 1,
        "equip": [{"itemId": 7}, {"itemId": 8}], "invited": "true"})"));
    EXPECT_THAT(player.equipIds, ElementsAre(7, 8));
    // What this message leaves out is mostly kept, such as the name and the army's 500, but a
    // missing "equip" empties the list. With the hero's 20 the power goes from 500 to 520, while
    // "power_sum" stays at 500. Three wins in four battles make a rate of 75.
    player.updateInfo(serverData(R"({"pic": "0", "heroPower": 20})"));
    EXPECT_EQ(player.name, "Ann");
    EXPECT_EQ(player.getPic(), "g044.png");
    EXPECT_TRUE(player.invited);
    EXPECT_THAT(player.equipIds, IsEmpty());
    EXPECT_EQ(player.powerBeforeUpdate, 500);
    EXPECT_EQ(player.powerAfterUpdate, 520);
    EXPECT_EQ(player.getAttributeByKey("win_rate"), 75);
    EXPECT_EQ(player.getAttributeByKey("power_sum"), 500);
    EXPECT_EQ(player.getAttributeByKey("beauty"), -1);
}

TEST_F(GameState, FlagsKeepTheirNumbers)
{
    const PlayerInfo player;
    EXPECT_EQ(player.getFlagCount(), 116);
    // Indexes run from 0 to 115, so 116 is the first one outside. Unknown ids, like 200 below,
    // fall back to the UN flag.
    EXPECT_EQ(player.getFlagIdByIndex(116), -1);
    EXPECT_EQ(player.getFlagIconById(22), "CO.png");
    EXPECT_EQ(player.getFlagIconById(109), "AE.png");
    EXPECT_EQ(player.getFlagIcon(), "UN.png");
    EXPECT_EQ(player.getFlagNameById(200), localText("UN"));
}

TEST_F(GameState, OnlyTheOwnVipPointsChangeTheEffects)
{
    global()->playerInfo.uid = "1";
    PlayerInfo other;
    other.updateInfo(serverData(R"({"uid": "2", "score": 5000})"));
    EXPECT_THAT(global()->vipEffects, IsEmpty());
    global()->playerInfo.updateVipEffect(true);
    EXPECT_FALSE(global()->vipEffects.empty());
    EXPECT_EQ(global()->vipLevelData.count(7000), 1u);
}

TEST_F(GameState, ResourcesKeepWhatAMessageLeavesOut)
{
    ResourceInfo city;
    city.setResourceData(serverData(R"({"food": 300, "wood": 20})"));
    // A 0 is a value and is taken over; an empty text counts as left out, so the wood stays at 20.
    city.setResourceData(serverData(R"({"food": 0, "wood": ""})"));
    EXPECT_EQ(city.food, 0);
    EXPECT_EQ(city.wood, 20);
}

TEST_F(GameState, SmallRecordsReadTheirRows)
{
    const ServerInfo none(serverData("{}"));
    EXPECT_EQ(none.id, -1);
    EXPECT_EQ(none.port, -1);
    const ServerInfo server(serverData(R"({"id": 3, "port": "", "bNew": "yes", "zone": "vrh"})"));
    EXPECT_EQ(server.id, 3);
    EXPECT_EQ(server.port, -1);
    EXPECT_TRUE(server.bNew);

    global()->setWorldTime(0, 1);
    OfficeInfo office;
    office.parse(
        serverData(R"({"id": 216009, "name": "105003", "tips": "", "param": "5;7", "appointTime": 10000})"));
    EXPECT_TRUE(office.isServant);
    EXPECT_EQ(office.name, localText("105003"));
    EXPECT_THAT(office.tips, IsEmpty());
    EXPECT_THAT(office.params, ElementsAre("5", "7"));
    // The message tells milliseconds: 10000 are 10 seconds, and zone 1 adds 3600.
    EXPECT_EQ(office.appointTime, 3610);

    PlayerRankInfo* rank = PlayerRankInfo::create();
    EXPECT_EQ(rank->uid, "0");
    rank->update(serverData(R"({"power": 3000000000})"));
    // More than a signed 32-bit number can hold, which ends at 2147483647.
    EXPECT_EQ(rank->power, 3000000000u);

    UserPlatformInfo binding;
    binding.parse(serverData(R"({"bindPf": "facebook", "bindId": 5})"));
    binding.setBindName("Ann");
    UserPlatformInfo same;
    same.bindPf = "facebook";
    // The name was set on another record, so it is kept by platform and not inside the record.
    EXPECT_EQ(same.getBindName(), "Ann");
}

TEST_F(GameState, NumbersReadShort)
{
    // Numbers are shortened from 1000 on, but negative ones stay whole. A full day still reads as
    // 24:00:00; the day is split off only from the next second, 86401. Large doubles are written
    // without an exponent.
    const std::vector<std::pair<std::string, std::string>> texts = {
        {CC_ITOA_K(999L), "999"},          {CC_ITOA_K(1500L), "1.5K"},
        {CC_ITOA_K(2000000.0), "2.0M"},    {CC_ITOA_K(-5000L), "-5000"},
        {CC_SECTOA(3661), "01:01:01"},     {CC_SECTOA(86400), "24:00:00"},
        {CC_SECTOA(86401), "1d 00:00:01"}, {CC_CMDITOA(999), "999"},
        {CC_CMDITOA(-1000), "-1,000"},     {CC_CMDITOAL(1234567), "1,234,567"},
        {CC_CMDITOAD(12345.6), "12,346"},  {CC_ITOA_Percent(0.256), "25.6%"},
        {CC_ITOA(2.5e10), "25000000000"},
    };
    for (const auto& [text, expected] : texts)
        EXPECT_EQ(text, expected);
}
