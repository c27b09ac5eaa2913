/*
 * Sends the commands for training, healing, research and offerings to the local server and checks
 * what the game counts afterwards. An errand is sent, a little time passes for the answer, and its
 * end comes by waiting or for gold. Then the game logs in again, which replaces its own counts by
 * those of the server, and both sets must be equal. The numbers expected build on the soldiers,
 * traps and wounded that the player starts with, so a change to that start changes them too.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Net/command/ArmyCommands.h"
#include "Net/command/GroundCommands.h"
#include "Net/command/HealingCommands.h"
#include "Net/command/SacrificeCommands.h"
#include "controller/ArmyController.h"
#include "controller/QueueController.h"
#include "controller/ScienceController.h"
#include "controller/TroopsController.h"
#include "controller/WorldController.h"
#include "kit/Ask.h"
#include "kit/Player.h"
#include "kit/ServerData.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "model/TreatInfo.h"

namespace
{
/** The game and the local server together: after each errand, both must have counted the same. */
class ArmyPlay : public Player
{
protected:
    static GlobalData* global() { return GlobalData::shared(); }
    static ArmyController* army() { return ArmyController::getInstance(); }
    static QueueController* queues() { return QueueController::getInstance(); }
    static ScienceController* science() { return ScienceController::getInstance(); }
    // Counts the soldiers of a kind that are free. An unknown id throws, so a mistyped one can't
    // pass as zero.
    static int atHome(const std::string& id) { return global()->armyMap.at(id).free; }

    // The command gives itself up once it is sent, so callers hand over a new one and don't keep
    // it. The tenth of a second lets the answer arrive.
    void send(CommandBase* command)
    {
        command->sendAndRelease();
        pass(100ms);
    }
    // The two seconds at the end let the game notice what has been completed and fetch the result.
    void sitOut(Seconds time)
    {
        wait(time);
        pass(2s);
    }
    // Ends the work of the one queue found for this type, so it is to be called while that queue
    // is busy.
    void finishForGold(int queueType)
    {
        queues()->startCCDQueue(queues()->getQidByType(queueType), "", false, 5, "", 1);
        pass(100ms);
    }
    void expectTheServerAgrees()
    {
        // Reads the game's data afresh at each call, so the same function serves before and after
        // the login. The names make a difference readable when the comparison fails.
        const auto counts = []
        {
            const PlayerInfo& player = global()->playerInfo;
            return std::map<std::string, double>{{"soldiers", army()->getTotalArmy()},
                                                 {"traps", army()->getTotalFortNum()},
                                                 {"wounded", army()->getTotalDead()},
                                                 {"healing", army()->getTotalTreat()},
                                                 {"gold", player.gold},
                                                 {"wood", global()->resourceInfo.wood},
                                                 {"stone", global()->resourceInfo.stone},
                                                 {"trap power", player.fortPower},
                                                 {"army power", player.armyPower},
                                                 {"science power", player.sciencePower},
                                                 {"wood bonus", CCCommonUtils::getEffectValueByNum(50)}};
        };
        const auto before = counts();
        // The first counts are the game's own reckoning; after the login the same places hold what
        // the server has stored.
        logInAgain();
        EXPECT_EQ(before, counts());
    }
};
} // namespace

TEST_F(ArmyPlay, EveryBatchComesOutWhole)
{
    // Some of the first batch of 60 may have come out already.
    const double power = global()->playerInfo.armyPower - (atHome("107000") - 620);
    // Half of the ten minutes: more than 30 of the 60 soldiers are out by now, but not all of
    // them.
    wait(300s);
    pass(16s); // the barracks ask once for each soldier's time
    EXPECT_GT(atHome("107000"), 620 + 30);
    EXPECT_LT(atHome("107000"), 620 + 60);
    sitOut(300s);
    EXPECT_EQ(atHome("107000"), 620 + 60);

    send(new TrainSoldierCommand("107001", 10, false));
    const ArmyInfo& guards = global()->armyMap.at("107001");
    // The end that the server has set must agree with the training time the game works out for
    // ten, give or take a second.
    EXPECT_NEAR(guards.finishTime - worldTime(), army()->getTrainTime(10, guards), 1);
    // Frees the queue of the infantry at once, while the two orders that follow run out by time.
    finishForGold(QueueInfo::infantry);
    send(new TrainSoldierWithCommand("107100", 7, 1));
    send(new FortStartCommand("107910", 5, false));
    sitOut(200s);
    EXPECT_EQ(atHome("107001"), 180 + 10);
    EXPECT_EQ(atHome("107100"), 240 + 7);
    EXPECT_EQ(army()->getTotalFortNum(), 65 + 5);
    // The first batch adds 60, ten soldiers of 107001 add two each, and seven of 107100 one each:
    // 87 in all. The traps are not part of this power. The start value above leaves out soldiers
    // of the first batch that were already home: with 625 there, 5 are taken off.
    EXPECT_EQ(global()->playerInfo.armyPower, power + 60 + 10 * 2 + 7);

    // Ten are sent away, which leaves 300 at home.
    send(new fireandcomman("107200", 10, fireandcomman::soldiers));
    EXPECT_EQ(atHome("107200"), 300);
    expectTheServerAgrees();
}

TEST_F(ArmyPlay, TheServerRefusesWhatTheCityCannotDo)
{
    // Functions rather than finished commands, so that each one is made just before it is sent.
    // Among them are a negative number, one far too large, and more traps and wounded than can be
    // dealt with.
    const std::function<CommandBase*()> errands[] = {
        [] { return new TrainSoldierCommand("107001", 1, false); }, // the barracks are busy
        [] { return new TrainSoldierCommand("107105", 1, false); },
        [] { return new TrainSoldierCommand("107100", -1, false); },
        [] { return new TrainSoldierCommand("107100", 100000, true); },
        [] { return new fireandcomman("107900", 41, fireandcomman::traps); },
        [] { return new TreatStartCommand(serverData(R"({"107000": 46})"), 0); },
        [] { return new SacrificeBuyCommand(4, 0, 100); },
    };
    const Belongings before = belongings();
    for (const auto& errand : errands)
    {
        send(errand());
        // One popup tells of the refusal. On a failure the distance from the start of the array
        // names the errand.
        EXPECT_EQ(popups(), 1) << &errand - errands;
        closeAll();
    }
    // After the login the belongings are those that the server holds, so a refused errand that had
    // still cost something would show here.
    logInAgain();
    for (const char* name : {"gold", "wood", "traps 107900", "wounded 107000"})
        EXPECT_EQ(belongings().at(name), before.at(name)) << name;
}

TEST_F(ArmyPlay, TheWoundedAreHealedByTimeOrGoldOrSentAway)
{
    const int wounded = army()->getTotalDead();
    send(new TreatStartCommand(serverData(R"({"107100": 10, "107200": 12})"), 0));
    EXPECT_EQ(army()->getTotalTreat(), 22);
    // Compared while the healing still runs, so the server must also know of the 22 who are being
    // treated.
    expectTheServerAgrees();
    EXPECT_GT(army()->treatFinishTime, worldTime());

    // Two minutes are enough for the 22, which frees the queue for the next treatment.
    sitOut(120s);
    send(new TreatStartUseGoldCommand(serverData(R"({"107100": 3})")));
    send(new TreatStartCommand(serverData(R"({"107100": 2})"), 0));
    finishForGold(QueueInfo::healing);
    send(new fireandcomman("107100", 3, fireandcomman::wounded));
    // Ten were healed by time, three at once for gold, and two in a queue that was ended for gold.
    // The three sent away do not come home.
    EXPECT_EQ(atHome("107100"), 240 + 15);
    // All who left the wounded: 22 and 3 and 2 healed, and 3 sent away, which makes 30.
    EXPECT_EQ(army()->getTotalDead(), wounded - 30);
    sitOut(600s);
    expectTheServerAgrees();
}

TEST_F(ArmyPlay, TheWarBetweenServersHealsForTimeAlone)
{
    // Server and game each have their own mark of this war, so both have to be set before the
    // errand.
    Server::changesPlayer(R"({"user": {"crossFightSrcServerId": 1}})");
    global()->crossKingdomFight = true;
    const int stone = global()->resourceInfo.stone;
    const int wood = global()->resourceInfo.wood;
    const TreatInfo& wounded = global()->treatMap.at("107200");
    send(new TreatStartCommand(serverData(R"({"107200": 12})"), 0));
    // Wood and stone stay as they were; the healing costs only its time, which must match the
    // game's own reckoning.
    EXPECT_EQ(global()->resourceInfo.wood, wood);
    EXPECT_EQ(global()->resourceInfo.stone, stone);
    EXPECT_NEAR(army()->treatFinishTime - worldTime(), army()->getTreatTime(12, wounded), 1);
}

TEST_F(ArmyPlay, ResearchOpensTheNextBranchAndPrayersFillTheStores)
{
    constexpr int logging = 730000;
    constexpr int farming = 730100;
    constexpr int construction = 730200;
    constexpr int secondLegion = 731000;
    const auto isOpen = [](int id) { return global()->scienceInfo.itemMap.at(id).CanResearch(); };
    const float woodBonus = CCCommonUtils::getEffectValueByNum(50);
    science()->startResearchScience(logging, 0);
    pass(100ms);
    sitOut(130s);
    EXPECT_EQ(CCCommonUtils::getEffectValueByNum(50), woodBonus + 2);
    // Logging alone is not enough: the next branch opens only when farming is known too.
    EXPECT_FALSE(isOpen(construction));
    science()->startDirResearchScience(farming);
    pass(100ms);
    EXPECT_TRUE(isOpen(construction));
    science()->startResearchScience(construction, 0);
    pass(100ms);
    finishForGold(QueueInfo::research);
    EXPECT_EQ(science()->getScienceLevel(construction), 1);

    // The research that the alert of busy marches advises.
    const int marchSize = TroopsController::getInstance()->getMaxSoilder();
    science()->startDirResearchScience(secondLegion);
    pass(100ms);
    EXPECT_GT(TroopsController::getInstance()->getMaxSoilder(), marchSize);
    // The larger army doesn't bring a second march; that is unlocked by itself, here for 100 gold.
    EXPECT_EQ(WorldController::getMaxMarchCount(), 1);
    const int purse = global()->playerInfo.gold;
    send(new DrillsUnlockCommand("427000-22"));
    EXPECT_EQ(global()->playerInfo.gold, purse - 100);
    EXPECT_EQ(WorldController::getMaxMarchCount(), 2);

    // Its panel asks for a castle of level 10.
    send(new DrillsUnlockCommand("427000-23"));
    // The castle is still too low, so the server refuses and the number stays at 2.
    EXPECT_EQ(WorldController::getMaxMarchCount(), 2);
    Server::changesPlayer(R"({"user": {"gold": 100000}})");
    // Two upgrades, to level 9 and then to level 10. They go directly to the server, so the game
    // learns of them and of the gold only by the login that follows.
    for (int level = 9; level <= 10; ++level)
        askServer("build.upgrade", R"({"gold": 1, "uuid": "400000-0"})");
    logInAgain();
    const int rest = global()->playerInfo.gold;
    send(new DrillsUnlockCommand("427000-23"));
    EXPECT_LT(global()->playerInfo.gold, rest);
    EXPECT_EQ(WorldController::getMaxMarchCount(), 3);

    const int stone = global()->resourceInfo.stone;
    const int gold = global()->playerInfo.gold;
    send(new SacrificeBuyCommand(1, 0, 800));
    send(new SacrificeBuyCommand(1, 10, 800));
    // The first offering is free and brings 800; the second costs 10 gold and brings twice as
    // much, so the store grows by 2400.
    EXPECT_EQ(global()->resourceInfo.stone, stone + 800 + 2 * 800);
    EXPECT_EQ(global()->playerInfo.gold, gold - 10);
    sitOut(600s);
    expectTheServerAgrees();
}
