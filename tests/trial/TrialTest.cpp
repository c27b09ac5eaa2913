/*
 * Checks the rules of the trial below its panels: how ActivityController derives the state from a
 * record, and what the replies to the trial commands change. A test sets the scene with stands(),
 * then ask() sends a command and hands it a scripted reply, and the test compares tickets, stock,
 * the record and the events that a Listener has heard. Records build on one another, as members
 * that are left out keep their values.
 */
#include "kit/Game.h"
#include "kit/Listener.h"
#include "kit/ServerData.h"
#include "kit/Told.h"
#include "model/ItemId.h"

#include "Net/command/TrialCommands.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/ToolController.h"
#include "engine/files/UserDefaults.h"
#include "engine/node/Scene.h"
#include "model/GlobalData.h"
#include "view/popup/items/ChestUseView.h"
#include "view/shapes/Request.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
class Trial : public Game
{
protected:
    static ActivityController* events() { return ActivityController::getInstance(); }
    static void stands(const std::string& members)
    {
        events()->parseTrialInfo(serverData("{" + members + "}"));
    }
    static void setGivenUp(bool givenUp)
    {
        UserDefaults::shared()->setBool(ActivityController::trialGivenUpKey, givenUp);
    }
    // Raises m_atkSending by hand, as the command is sent here without the board; the test then
    // sees whether its end clears the flag.
    static CommandBase* attack()
    {
        ValueDict* cells = ValueDict::create();
        cells->set("gold", true);
        cells->set("ids", "1|2|6");
        events()->m_atkSending = true;
        return new TrialAtkCmd(cells);
    }
    void ask(CommandBase* command, const std::string& params)
    {
        // Read before sending, so that the reply doesn't rely on the command living on.
        const std::string key = command->getCommand();
        request(events(), command).waitOnScreen().send();
        reply(key, params);
    }
};
} // namespace

TEST_F(Trial, ItsStateFollowsFromMonsterChestAndAttacks)
{
    // The rows build on each other. Giving up counts once the attacks are spent: the second row,
    // with 2 attacks left, still gives 2, while the sixth, with none, gives 8. A waiting chest has
    // states of its own: 3, 5 or 6.
    const struct
    {
        const char* change;
        bool givenUp;
        int state;
    } course[] = {
        {R"("freeAtk": 2, "blood": 10)", false, 1},
        {R"("monster": "137603", "screen": "0|2||1")", true, 2},
        {R"("rewardMonster": "137602")", false, 3},
        {R"("freeAtk": 0, "blood": -1)", false, 5},
        {R"("rewardMonster": "", "blood": 10)", false, 4},
        {"", true, 8},
        {R"("rewardMonster": "137603", "blood": 0, "freeAtk": 3)", false, 6},
        {R"("rewardMonster": "")", false, 7},
    };
    for (const auto& step : course)
    {
        stands(step.change);
        setGivenUp(step.givenUp);
        EXPECT_EQ(events()->getMyTrialState(), step.state) << step.change;
    }
    // The empty field in the second row's screen is skipped rather than read as 0.
    EXPECT_THAT(events()->m_screen, ElementsAre(0, 2, 1));
    // The third monster has no blood left, so it counts as well as the two before it.
    EXPECT_EQ(events()->getKilledMonsterCnt(), 3);
    EXPECT_EQ(events()->getAllMonsterCnt(), 5);
}

TEST_F(Trial, OnlyAnAcceptedStartSpendsTheTicket)
{
    ToolInfo& tickets = ToolController::getInstance()->getToolInfoById(ItemId::trialTicket);
    tickets.setCNT(2);
    setGivenUp(true);
    const Listener started({ActivityController::trialStarted});
    ask(new TrialStartCmd(TrialStartCmd::forTicket), R"({"errorCode": "102198"})");
    EXPECT_FALSE(isWaiting());
    EXPECT_THAT(takeDialog(), Contains(localText("102198")));
    EXPECT_TRUE(UserDefaults::shared()->getBool(ActivityController::trialGivenUpKey));
    EXPECT_THAT(started.heard, IsEmpty());

    ask(new TrialStartCmd(TrialStartCmd::forGold), "{}");
    EXPECT_EQ(tickets.getCNT(), 2);
    ask(new TrialStartCmd(TrialStartCmd::forTicket), R"({"trialField": {"monster": "137601", "blood": 5}})");
    EXPECT_EQ(tickets.getCNT(), 1);
    EXPECT_EQ(events()->getMyTrialState(), ActivityController::trialOutOfAttacks);
    EXPECT_EQ(started.heard.size(), 2u);

    tickets.setCNT(2);
    // The second reply repeats the first and so must not cost another ticket.
    for (int order = 0; order < 2; ++order) // the server has begun one trial
        ask(new TrialStartCmd(TrialStartCmd::forTicket), R"({"trialField": {"freeAtk": 5}})");
    EXPECT_EQ(tickets.getCNT(), 1);
}

TEST_F(Trial, AnAttackTellsItsDamageAndNeverStaysUnderWay)
{
    stands(R"("monster": "137601", "blood": 100)");
    const Listener damage({ActivityController::trialAttacked});
    for (const char* reply :
         {R"({"trialField": {"blood": 70}, "gold": 40})", "{}", R"({"errorCode": "102197"})",
          R"({"trialField": {"monster": "137602", "blood": 200}})"})
    {
        ask(attack(), reply);
        EXPECT_FALSE(events()->m_atkSending) << reply;
    }
    attack()->sendAndRelease();
    giveUp();
    EXPECT_FALSE(events()->m_atkSending);
    // From 100 to 70 is 30, and an empty reply changes nothing, hence 0. The last reply brings a
    // new monster with 200, so the damage is the 70 that the old one had left. The error and the
    // lost request tell nothing.
    EXPECT_THAT(damage.heard, ElementsAre("30", "0", "70"));
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, 40);
    EXPECT_EQ(server.sent("trial.atk").at(0)["ids"], "1|2|6");
}

TEST_F(Trial, BoughtAttacksAndTheEndGiveAtOnceAndAChestWhenItCloses)
{
    ParticleController::initParticle();
    const ResourceInfo& stock = GlobalData::shared()->resourceInfo;
    const Listener ends({ActivityController::trialAttacksBought, ActivityController::trialFinished,
                         ActivityController::trialRewarded});
    ask(new TrialBuyCmd(), R"({"times": 5, "reward": [{"type": 0, "value": 1, "total": 11}]})");
    EXPECT_EQ(events()->m_freeAtk, 5);
    // The stock takes the total, 11, and not the value, 1.
    EXPECT_EQ(stock.wood, 11);
    ask(new TrialFinishCmd(), R"({"trialField": {"rewardMonster": "137601"},
        "reward": [{"type": 3, "value": 2, "total": 22}]})");
    EXPECT_EQ(stock.food, 22);
    EXPECT_EQ(events()->m_rewardMonster, "137601");

    ask(new TrialRwdCmd(), R"({"reward": [{"type": 2, "value": 3, "total": 33}]})");
    EXPECT_EQ(events()->m_rewardMonster, "");
    EXPECT_EQ(ends.heard.size(), 3u);
    ASSERT_TRUE(findIn<ChestUseView>(scene()));
    // The reply has already cleared m_rewardMonster, but the iron waits until the window is
    // closed.
    EXPECT_EQ(stock.iron, 0);
    closeAll();
    frame();
    EXPECT_EQ(stock.iron, 33);
    EXPECT_TRUE(findIn<SelfParticle>(scene())) << "its sparks outlast the chest";
    pass(10s);
    EXPECT_FALSE(findIn<SelfParticle>(scene()));
}
