/*
 * Checks how stamina recovers, is pushed, bought and given by allies, and that soldiers of a
 * returning march come from the server. One fixture sets its own rules and clock and reads the
 * client's value after a single frame; the other plays a logged-in player against the local
 * server. Both read the same currentStamina of the world controller.
 */
#include "kit/Listener.h"
#include "kit/Player.h"
#include "kit/Told.h"
#include "kit/World.h"

#include "Net/command/StaminaCommands.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "model/ArmyInfo.h"

#include <climits>

namespace
{
class Stamina : public World
{
protected:
    // A step of 2 every 360 seconds up to 100 is the basis of the numbers in the tests.
    void SetUp() override
    {
        World::SetUp();
        WorldConfig& config = GlobalData::shared()->worldConfig;
        config.staminaMax = 100;
        config.staminaIntervalBase = 2;
        config.staminaInterval = 360;
    }
    // Seconds count from the fixed epoch and become milliseconds here. The frame is needed because
    // recovery is worked out while the game runs, not when the value is read.
    int staminaAt(int seconds)
    {
        world->resetTime(epoch + seconds * 1000);
        frame();
        return world->currentStamina;
    }
};

class StaminaInTheCity : public Player
{
protected:
    static int stamina() { return WorldController::getInstance()->currentStamina; }
    // Old hints are dropped first, so that a later takeHints yields only those of the last
    // command.
    void ask(CommandBase* command)
    {
        takeHints();
        command->sendAndRelease();
        pass(500ms);
    }
};
} // namespace

TEST_F(Stamina, ItComesBackOneStepAtATimeUpToTheMost)
{
    // Before any value is set, stamina is -1 and does not recover.
    EXPECT_EQ(staminaAt(1000), -1);
    world->resetStaime(95, epoch);
    EXPECT_EQ(staminaAt(359), 95);
    // However long the gap, one frame brings one step, and the next interval starts there. So 95
    // becomes 97 at 3600, stays until 3959, is 99 at 3961, and stops at 100 instead of 101.
    EXPECT_EQ(staminaAt(3600), 97);
    EXPECT_EQ(staminaAt(3959), 97);
    EXPECT_EQ(staminaAt(3961), 99);
    EXPECT_EQ(staminaAt(4322), 100);
    // A value above the most is cut down to it.
    world->currentStamina = 120;
    EXPECT_EQ(staminaAt(9000), 100);
    world->currentStamina = 90;
    EXPECT_EQ(staminaAt(9359), 90) << "the wait begins when some is spent";
}

TEST_F(Stamina, ABonusShortensTheInterval)
{
    GlobalData::shared()->worldConfig.staminaIntervalBase = 1;
    // The figures fit 360 / (1 + bonus / 100): 50 gives 240, and 20 gives 299 where exact
    // arithmetic has 300. At -100 the divisor is zero, and the interval becomes the greatest int.
    for (const auto& [bonus, seconds] : {std::pair(0.f, 360), {20.f, 299}, {50.f, 240}, {-100.f, INT_MAX}})
    {
        GlobalData::shared()->effectValues[106] = bonus;
        EXPECT_EQ(world->getStatmineIntervalTime(), seconds) << bonus;
    }
}

TEST_F(Stamina, PushesSetItAndCountTheRequestsThatAreStillOpen)
{
    Listener lists({StaminaAllianceHelpShowCommand::helpList});
    server.pushes("push.stamina.rollback", json(R"({"stamina": 30, "lastStaminaTime": ?})", msIn(0)));
    push("push.al.stamina.help", R"({"helps": [{"senderId": "ada"}, "junk",
        {"senderId": "bob", "record": ["cy", "ada"]}, {"senderId": "cy", "record": ["bob"]}]})");
    EXPECT_EQ(world->currentStamina, 30);
    // An entry that is no object must neither count nor end the counting of those after it.
    EXPECT_EQ(AllianceManager::getInstance()->staminaRequests, 1);
    EXPECT_EQ(lists.heard.size(), 1u);

    // Without an alliance the help is ignored, so the pushed 40 does not replace the 30.
    GlobalData::shared()->playerInfo.setAllianceId("");
    push("push.someone.helpyou", R"({"stamina": {"stamina": 40}})");
    EXPECT_EQ(world->currentStamina, 30);
}

TEST_F(StaminaInTheCity, ItIsBoughtUntilTheDaysPurchasesAreUsedUp)
{
    Server::changesPlayer(R"({"world": {"stamina": 10}})");
    const GlobalData* global = GlobalData::shared();
    const int gold = global->playerInfo.gold;
    ask(new StaminaInfoCommand);
    ask(new StaminaBuyCommand);
    EXPECT_EQ(stamina(), 10 + global->staminaHelp.stamina);
    EXPECT_EQ(takeHints(), localText("7100203"));
    // With the one above these make four attempts. The last is refused with a hint, and only three
    // are counted and paid.
    for (int more = 0; more < 3; more++)
        ask(new StaminaBuyCommand);
    EXPECT_EQ(takeHints(), localText("123"));
    EXPECT_EQ(global->staminaHelp.cur_stamina_cnt, 3);
    EXPECT_EQ(global->playerInfo.gold, gold - 3 * global->staminaHelp.cost);
}

TEST_F(StaminaInTheCity, AnAllyHelpsAndTheServerCountsRecoveryAsTheGameDoes)
{
    Server::changesPlayer(R"({"world": {"stamina": 80}})");
    logInAgain();
    const int before = stamina();
    ask(new StaminaAllianceHelpCommand);
    EXPECT_EQ(GlobalData::shared()->staminaHelp.cur_help_cnt, 1);
    wait(30s);
    pass(1s);
    EXPECT_EQ(stamina(), before + 10);
    wait(280s);
    pass(1s);
    // The help gave 10 at once. About 312 seconds after the log-in one more point has recovered,
    // and the log-in below gets the same value from the server.
    EXPECT_EQ(stamina(), before + 11);
    logInAgain();
    EXPECT_EQ(stamina(), before + 11);
}

TEST_F(Player, AMarchThatComesHomeGetsItsSoldiersFromTheLocalServer)
{
    int& free = GlobalData::shared()->armyMap.at("107001").free;
    // Emptied first, so that the full number can only come from the answer to the march's return.
    const int all = std::exchange(free, 0);
    server.pushes("push.world.march", R"({"uuid": "a", "o": "Aldric", "tType": 3, "sType": 2})");
    pass(1s);
    picture("MarchHome");
    EXPECT_EQ(free, all);
}
