/*
 * Feeds log-in data to the game and checks what arrives in GlobalData, the controllers and the
 * stored defaults. Log-in data are worked through in numbered steps; apply runs one step with a
 * piece of JSON, and configure does so for the settings groups of step 9. All this state is shared
 * and outlives a step, so many tests apply a step twice to see what a second log-in replaces,
 * keeps or resets. The last tests go past single steps, to the whole data, renewed packs and paid
 * orders.
 */
#include "Ext/InitData.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "controller/ActivityController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/TroopsController.h"
#include "controller/WorldController.h"
#include "engine/base/Clock.h"
#include "engine/files/CCFileUtils.h"
#include "engine/files/UserDefaults.h"
#include "kit/LoginData.h"
#include "kit/Screen.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"
#include "model/GoldExchangeItem.h"
#include "model/MonthCardInfo.h"
#include "model/PushSettingInfo.h"
#include "model/stateEffect.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::SizeIs;

namespace
{
class InitDataTest : public Screen
{
protected:
    void SetUp() override
    {
        SceneController* scenes = SceneController::getInstance();
        Screen::SetUp();
        scenes->sceneContainer = scene();
    }
    void TearDown() override
    {
        // Popups go first, while the player's data and the screen still exist.
        PopupViewController::purgeData(); // thanks for what was paid
        global()->purgeData();
        Screen::TearDown();
    }
    static GlobalData* global() { return GlobalData::shared(); }
    /** One step with this data. */
    static void apply(int step, std::string_view json)
    {
        CCCommonUtils::initOperation(step, serverData(json));
    }
    // The groups take the place of the dots, so an empty text gives settings without any group,
    // which shows what falls back to a default.
    static void configure(const std::string& groups) { apply(9, json(R"({"dataConfig": {...}})", groups)); }
};
} // namespace

TEST_F(InitDataTest, ServerTimesBecomeWorldTimes)
{
    const long long now = Clock::milliseconds() / 1000;
    // The keys do not hold what they are called: the offset carries the time in seconds, and the
    // timestamp carries the zone in hours.
    apply(3, json(R"({"db_timezone_offset": ?, "db_utc_timestamp": 8})", now));
    EXPECT_EQ(worldTime(), now + 8 * 3600);
    // The protection's 7000 is kept as told. The last entry is a text in milliseconds: 6.0E4 is 60
    // seconds, and the zone adds 28800, which makes 28860. An end time of 0, as for the VIP below,
    // stays 0 and does not become eight o'clock.
    apply(7, R"({"effectState": {"500007": 7000, "500003": 3000, "501051": "6.0E4"}})");
    EXPECT_EQ(global()->playerInfo.protectionEndTime, 7000);
    EXPECT_EQ(global()->statusEndTimes[501051], 60 + 8 * 3600);
    apply(10, R"({"vip": {"vipEndTime": 0, "score": 620}})");
    EXPECT_EQ(global()->playerInfo.vipEndTime, 0);
}

TEST_F(InitDataTest, EffectsAreRebuilt)
{
    apply(4, R"({"effect": {"5": "12.7", "6": 1}})");
    EXPECT_THAT(global()->effectValues, ElementsAre(Pair(5, 12), Pair(6, 1)));
    // Data without effects leave the old ones standing. The same status told twice still counts
    // once: 300 and not 600.
    apply(4, "{}");
    EXPECT_THAT(global()->effectValues, SizeIs(2));
    for (int log_in = 0; log_in < 2; ++log_in)
        apply(8, R"({"status": [{"stateId": 503002, "effVal": 300, "effNum": 72}]})");
    EXPECT_EQ(global()->freeSpeedUpTime, 300);
    EXPECT_THAT(global()->stateEffects[72], SizeIs(1));
}

TEST_F(InitDataTest, GroupsThatAreAlwaysReadFallBackToNothing)
{
    // A group that is there but lacks the wanted key gives 0, as for the highest general level.
    // "9" has no bar and is passed over. The ability levels are read up to the first gap: k3 is
    // missing, so the 30 of k4 is never reached.
    configure(R"("hero": {"k1": 5}, "alliance_cost": {"k1": 3, "k4": 9, "k5": 4}, "player_max": {"k1": 60},
        "march": {"k1": 4}, "fight_number": {"k1": "1|2", "k2": "9"}, "ability_lv": {"k1": 1, "k2": 10, "k4": 30})");
    EXPECT_EQ(global()->generalConfig.soulExchangeNeed[0], 5);
    EXPECT_EQ(global()->maxGeneralLevel, 0);
    EXPECT_THAT(global()->generalConfig.formationOpenByLevel, ElementsAre(Pair(1, 2)));
    EXPECT_THAT(global()->generalConfig.abilityOpenByLevel, ElementsAre(Pair(1, 1), Pair(10, 2)));

    // A text in place of a group counts as no group. The hero's need falls to 0 and the highest
    // level to 99999, but the alliance costs keep their earlier values; there k5 fills the fourth
    // place and k4 is not read.
    configure(R"("hero": "none", "alliance_cost": "none")");
    EXPECT_EQ(global()->generalConfig.soulExchangeNeed[0], 0);
    EXPECT_THAT(global()->allianceCosts, ElementsAre(3, 0, 0, 4, 0, 0, 0));
    EXPECT_EQ(global()->maxGeneralLevel, 99999);
    EXPECT_EQ(TroopsController::getInstance()->maxSelected, 1);
}

TEST_F(InitDataTest, SwitchesGoOffWithTheirGroups)
{
    configure(R"("function_on": {"k2": 1, "k5": "false", "k11": 1}, "function_on3": {"k4": 1, "k7": 1})");
    EXPECT_TRUE(ChatServiceGlintbox::enableNativeChat);
    EXPECT_FALSE(global()->settingsSwitch1);
    EXPECT_TRUE(global()->settingsSwitch2);
    // A missing group does not mean the same for each switch: native chat goes off,
    // settingsSwitch2 keeps its last value, and territoryTowerOn goes to 1.
    configure("");
    EXPECT_FALSE(ChatServiceGlintbox::enableNativeChat);
    EXPECT_TRUE(global()->settingsSwitch2);
    EXPECT_FALSE(global()->taiwanFlagSwitch);
    EXPECT_EQ(global()->territoryTowerOn, 1);
    configure(R"("function_on3": {"k4": 1}, "dragonglass_control": {"k1": "2.0.0", "k2": 0})");
    EXPECT_EQ(global()->territoryTowerOn, 0);
    EXPECT_EQ(global()->generalsText, "0");
}

TEST_F(InitDataTest, TheWarBetweenServersNeverDividesByNothing)
{
    const auto* war = ActivityController::getInstance();
    // Zero and negative numbers all have to come out as 1.
    configure(R"("wb_info": {"k7": 0, "k9": -3, "k10": -1}, "wb_score": {"a": "one"})");
    EXPECT_EQ(war->m_ckfTimeFactor, 1);
    EXPECT_EQ(war->m_ckfHealDivisor, 1);
    EXPECT_EQ(war->m_ckfHealExponent, 1);
    EXPECT_THAT(war->m_ckfScoreTexts, ElementsAre(Pair("a", "one")));
    configure("");
    EXPECT_THAT(war->m_ckfScoreTexts, IsEmpty());
}

TEST_F(InitDataTest, ThePlayerIsKnownToTheNextStart)
{
    apply(10, R"({"user": {"uid": 7, "uuid": "u7", "facebook": "f", "serverId": 3, "crossFightSrcServerId": 0,
        "bindInfo": [{"bindPf": "facebook", "bindId": 1}, {"bindPf": "google", "bindId": 2}, {"bindPf": "vk"}]}})");
    const PlayerInfo& player = global()->playerInfo;
    EXPECT_EQ(player.currentServerId, 3);
    // A source server of 0 already counts as a fight between kingdoms.
    EXPECT_TRUE(global()->crossKingdomFight);
    ASSERT_THAT(player.bindings, SizeIs(2));
    // Facebook and google share the key -1, so the later row replaces the earlier, and three rows
    // leave two bindings.
    EXPECT_EQ(player.bindings.at(-1).bindPf, "google");
    EXPECT_EQ(player.bindings.at(9).bindPf, "vk");
    const UserDefaults* defaults = UserDefaults::shared();
    EXPECT_EQ(defaults->getText("game_uid"), "7");
    EXPECT_EQ(defaults->getText("facebookUserID"), "f");

    // On a return from the background the server id is not taken over. The uid that is left out
    // keeps its stored value, while the stored uuid ends up empty.
    global()->backFromBackground = true;
    apply(10, R"({"user": {"serverId": 4}})");
    EXPECT_EQ(player.currentServerId, 3);
    EXPECT_EQ(defaults->getText("game_uid"), "7");
    EXPECT_EQ(defaults->getText("account_uuid"), "");
}

TEST_F(InitDataTest, ASecondLogInReplacesWhatItNames)
{
    const auto apply2 = [](std::string_view first, std::string_view second, int step)
    {
        apply(step, first);
        apply(step, second);
    };
    // The "x" is no record and is passed over. The second log-in changes type 1 and leaves type 2
    // in the list.
    apply2(R"({"pushSetting": [{"type": 1, "status": 1}, {"type": 2, "status": 1}, "x"]})",
           R"({"pushSetting": [{"type": 1, "status": 0}]})", 14);
    ASSERT_THAT(global()->pushSettings, SizeIs(2));
    EXPECT_EQ(global()->pushSettings[0]->status, 0);

    apply(25, R"({"army": [{"id": 107000}]})");
    global()->armyMap["107000"].unlockLevel = 4;
    apply(25, R"({"army": [{"id": 107000}]})");
    EXPECT_EQ(global()->armyMap["107000"].unlockLevel, 4);
    apply(32, R"({"fort": [{"id": 107900}]})");
    EXPECT_FALSE(global()->fortMap["107900"].isArmy);

    // Switches are replaced as a whole, so guide_3 is gone; of two rows with one name the last
    // wins.
    apply2(R"({"switches": [{"name": "guide_3", "stat": 1}]})",
           R"({"switches": [{"name": "al_order", "stat": 1}, {"name": "al_order", "stat": 0}]})", 46);
    EXPECT_THAT(global()->testSwitches, ElementsAre(Pair("al_order", 0)));
    apply(42, "{}");
    EXPECT_EQ(global()->activityPopupTimes, 7);
}

TEST_F(InitDataTest, NothingAtAllIsEnoughToBegin)
{
    ValueDict* nothing = ValueDict::create();
    for (int step = -1; step <= 52; ++step)
        CCCommonUtils::initOperation(step, nothing);
    // Set by the steps themselves, even though none of them was given any data.
    EXPECT_TRUE(global()->initFinished);
    EXPECT_TRUE(global()->pushesEnabled);
}

TEST_F(InitDataTest, TheServersDataFillTheGame)
{
    CCCommonUtils::parseData(loginData(readLoginFiles(Clock::milliseconds())));
    EXPECT_EQ(global()->playerInfo.name, "Aldric");
    EXPECT_EQ(global()->resourceInfo.wood, 52000);
    EXPECT_EQ(global()->worldConfig.staminaMax, 100);
    EXPECT_TRUE(global()->mailMap.contains("m1"));
    EXPECT_EQ(global()->armyMap.at("107000").free, 620);
    EXPECT_TRUE(global()->goldExchangeItems.size() > 0);
    EXPECT_FALSE(global()->initParsing);
}

TEST_F(InitDataTest, RenewedDataTellWhichPacksAreSoldAndLeaveAPurchaseAlone)
{
    auto& packs = global()->goldExchangeItems;
    // The first call has to find the list empty to add its packs. The second call adds none, so 6
    // stays out, and it removes none, so 5 remains; of a known pack it takes over "bought" but not
    // the price.
    packs.clear();
    InitData::initExchange(
        serverData(R"({"exchange": [{"id": 3, "type": 3}, {"id": 4, "type": 3}, {"id": 5}]})"));
    packs.at("4").saleBought = true; // its order is under way
    InitData::initExchange(serverData(
        R"({"exchange": [{"id": 3, "type": 3, "bought": 1, "price": 9}, {"id": 4, "type": 3}, {"id": 6}]})"));
    EXPECT_TRUE(packs.at("3").bought);
    EXPECT_EQ(packs.at("3").price, "") << "all else stays as the first data told it";
    EXPECT_TRUE(packs.at("4").saleBought);
    EXPECT_TRUE(packs.contains("5"));
    EXPECT_FALSE(packs.contains("6"));
}

TEST_F(InitDataTest, APaidOrderMarksItsPack)
{
    for (const char* type : {"1", "3"})
    {
        GoldExchangeItem& pack = global()->goldExchangeItems[type];
        pack.id = pack.type = type;
    }
    const auto pay = [](const std::string& result)
    { return CCCommonUtils::payParseData(serverData(result)); };
    const auto isBought = [](const char* id) { return global()->goldExchangeItems[id].bought; };

    // Status 3 is refused. Status 2 is accepted but credits nothing yet, so the total stays 0;
    // only status 0 counts as paid. A gift does not mark the player's own pack, and a pack of type
    // 1 is not marked even when paid.
    EXPECT_FALSE(pay(R"({"status": 3, "itemId": 3, "payTotal": 50})"));
    EXPECT_TRUE(pay(R"({"status": 2, "itemId": 3, "payTotal": 50})"));
    EXPECT_EQ(global()->playerInfo.payTotal, 0);
    EXPECT_TRUE(pay(R"({"status": 0, "itemId": 3, "payTotal": 50, "exchangegift": 1})"));
    EXPECT_FALSE(isBought("3"));
    EXPECT_TRUE(pay(R"({"status": 0, "itemId": 3, "payTotal": 100, "gold": 700, "google_code": 1})"));
    EXPECT_TRUE(isBought("3"));
    EXPECT_EQ(global()->playerInfo.payTotal, 100);
    EXPECT_TRUE(pay(R"({"status": 0, "itemId": 1, "payTotal": 150})"));
    EXPECT_FALSE(isBought("1"));
}
