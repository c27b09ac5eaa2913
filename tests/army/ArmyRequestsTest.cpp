/*
 * Checks how requests, answers and pushes change the client's records of soldiers, traps, wounded,
 * marches and wall defence. The usual path is a command or controller call that sends a request, a
 * reply() under the same key with data or a refusal, and expectations read from the shared
 * singletons; push() brings news that was not asked for. An answer has to follow the request it
 * belongs to, so the order of calls is part of what is tested. Expected totals build on the stock
 * that the fixture sets up.
 */
#include "Ext/Everyday.h"
#include "Net/command/ArmyCommands.h"
#include "Net/command/HealingCommands.h"
#include "Net/command/LogoutCommand.h"
#include "controller/ToolController.h"
#include "controller/TroopsController.h"
#include "engine/action/CallActions.h"
#include "engine/base/Clock.h"
#include "kit/Listener.h"
#include "kit/Told.h"
#include "kit/WithArmy.h"
#include "model/GeneralInfo.h"
#include "view/popup/army/ProductionSoldiersView_New.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::SizeIs;

namespace
{
// The first six digits of a building key are what resetTrainNum announces: 423000009 is heard as
// "423000".
constexpr int barracksKey = 423000009;
constexpr int workshopKey = 416000004;

class ArmyRequests : public WithArmy
{
protected:
    static PlayerInfo& player() { return global()->playerInfo; }
    static QueueController* queues() { return QueueController::getInstance(); }
    static TroopsController* troops() { return TroopsController::getInstance(); }
    // Puts a job of 600 seconds straight into the queue, without a training request, so that a
    // test can begin with something to collect.
    static void work(int queueType, int itemId)
    {
        queues()->addQueueInfo(serverData(job(queueType, itemId, 600)), 0);
    }

    // Gathers the result codes in the order the commands end, so one object can listen to several
    // in a row.
    CommandOutcome outcome;
};
} // namespace

TEST_F(ArmyRequests, ABatchBeginsWithTheCountThatWasSent)
{
    outcome.listenTo(new TrainSoldierCommand("107000", 25, true))->sendAndRelease();
    reply("army.add", refusal);
    EXPECT_EQ(soldiers("107000").train, 0);
    EXPECT_EQ(popups(), 1);

    outcome.listenTo(new TrainSoldierCommand("107000", 25, true))->sendAndRelease();
    // The answer says 1 although 25 were ordered, and the record must take the 25 of the request.
    // The question mark and the dots are filled from the arguments behind the text, in their
    // order.
    reply("army.add", json(R"({"gold": 90, "food": 750, "train": 1, "finish": ?, "queue": ...})", in(250),
                           job(QueueInfo::infantry, 107000, 250)));
    outcome.listenTo(new FortStartCommand("107900", 3, false))->sendAndRelease();
    // An empty text is no amount of gold: the 90 from the answer before must survive it, while
    // wood becomes 12.
    reply("fort.build", json(R"({"gold": "", "wood": 12, "finish": ?, "queue": ...})", in(180),
                             job(QueueInfo::traps, 107900, 180)));

    EXPECT_THAT(outcome.codes, ElementsAre(NetResult::serverError, NetResult::success, NetResult::success));
    EXPECT_EQ(soldiers("107000").train, 25);
    EXPECT_EQ(soldiers("107000").finishTime, worldTime() + 250);
    EXPECT_EQ(traps("107900").train, 3);
    EXPECT_EQ(player().gold, 90);
    EXPECT_EQ(global()->resourceInfo.food, 750);
    EXPECT_EQ(global()->resourceInfo.wood, 12);
    EXPECT_EQ(queues()->getQidByType(QueueInfo::infantry), qidOf("barracks"));
    EXPECT_EQ(queues()->getQidByType(QueueInfo::traps), qidOf("workshop"));
}

TEST_F(ArmyRequests, TrainingAtOnceClosesThePanelAndLeavesARefusalToRead)
{
    // The success comes first and sets the gold to 40; the refusal after it must leave that 40
    // alone.
    for (const std::string answer : {R"({"gold": 40})", refusal})
    {
        build(423000009, 0).openArms = "1;107000";
        // The held reference keeps the closed panel's object alive, so a new popup cannot turn up
        // at the same address and spoil the comparison.
        const CCSafeObject<PopupBaseView> panel = openPanel<ProductionSoldiersView_New>(423000009);
        outcome.listenTo(new TrainSoldierWithCommand("107000", 10, 1))->sendAndRelease();
        reply("army.cd", answer);
        EXPECT_NE(top(), panel.getObject());
        EXPECT_EQ(popups(), answer == refusal ? 1 : 0);
        EXPECT_EQ(player().gold, 40);
    }
}

TEST_F(ArmyRequests, SoldiersAndTrapsComeOneByOneDownToTheLast)
{
    work(QueueInfo::infantry, 107101);
    work(QueueInfo::traps, 107900);
    Listener counts({ArmyController::resetTrainNum});
    // The last argument marks the end of a batch: with 0 the request has no "last" field, with 1
    // it carries "1".
    queues()->collectOneSoldier(qidOf("barracks"), barracksKey, 0);
    reply("army.push", R"({"num": 3, "remain": 2, "free": 103})");
    EXPECT_EQ(soldiers("107101").remain, 2);
    // Three soldiers of 2.5 power make 7.5, which counts as 7; the next two add 5 and give 12.
    EXPECT_EQ(player().armyPower, 7);

    // The queue has its next batch before the last two are confirmed.
    queues()->collectOneSoldier(qidOf("barracks"), barracksKey, 1);
    work(QueueInfo::infantry, 107000);
    // The answer names no kind. It has to be credited to 107101, for which the request was sent;
    // asking the queue now would wrongly raise 107000.
    reply("army.push", R"({"num": 2, "remain": 0, "free": 105})");
    EXPECT_EQ(soldiers("107101").free, 105);
    EXPECT_EQ(soldiers("107000").free, 300);
    EXPECT_EQ(player().armyPower, 12);

    queues()->collectOneSoldier(qidOf("workshop"), workshopKey, 0);
    reply("army.push", R"({"num": 1, "remain": 4, "free": 41})");
    push("push.speed.army", R"({"armyId": 107900, "qid": 1, "type": 2, "num": 4, "remain": 0, "free": 45})");
    // Neither this push nor the next may change a count: the army has no record of 107555, and
    // 107000 stays at 300, so the total is 300 + 105. One of the two is still announced, which is
    // the fifth entry heard.
    push("push.speed.army", R"({"armyId": 107000, "qid": 32767, "type": 1, "num": 4, "free": 1})");
    push("push.speed.army", R"({"armyId": 107555, "qid": 1, "type": 1, "num": 4, "free": 1})");
    EXPECT_EQ(traps("107900").free, 45);
    EXPECT_EQ(player().fortPower, 10);
    EXPECT_EQ(army()->getTotalFree(), 405);
    EXPECT_EQ(player().collectedArmyPower, 0);
    EXPECT_THAT(counts.heard, ElementsAre("423000", "423000", "416000", "416000", "423000"));

    const auto sent = server.sent("army.push");
    EXPECT_FALSE(sent.at(0).has("last"));
    EXPECT_EQ(sent.at(1)["last"], "1");
    EXPECT_EQ(sent.at(1)["qUuid"], "barracks");
}

TEST_F(ArmyRequests, ARefusedCollectionTakesItsPowerBack)
{
    // The last two members are references into the live records, so the loop below sets and reads
    // the game's own values.
    const struct
    {
        const char* key;
        int queueType;
        const char* queue;
        ArmyInfo& kind;
        double& power;
    } cases[] = {{"army.complete", QueueInfo::infantry, "barracks", soldiers("107000"), player().armyPower},
                 {"fort.build.done", QueueInfo::traps, "workshop", traps("107900"), player().fortPower}};
    for (const auto& one : cases)
    {
        for (const std::string answer : {refusal, R"({"free": 777})"})
        {
            const int before = one.kind.free;
            work(one.queueType, std::stoi(one.kind.armyId));
            one.power = 500;
            // This is power credited ahead of the answer. A refusal takes it back, 500 - 60 = 440,
            // and a success keeps the 500. Both clear the 60, or a later refusal would take it off
            // again.
            player().collectedArmyPower = 60;
            queues()->collectSolider(qidOf(one.queue), barracksKey);
            reply(one.key, answer);
            EXPECT_EQ(one.power, answer == refusal ? 440 : 500) << one.key;
            EXPECT_EQ(one.kind.free, answer == refusal ? before : 777) << one.key;
            EXPECT_EQ(player().collectedArmyPower, 0) << one.key;
        }
    }
}

TEST_F(ArmyRequests, TheHealedComeHomeOnceAndACancelledHealingLosesNobody)
{
    // Orders 25 of the 50 wounded and answers with a job that ends in 60 seconds.
    const auto heal = [this]
    {
        (new TreatStartCommand(serverData(R"({"107000": 20, "107101": 5})"), 0))->sendAndRelease();
        reply("hospital.cure", json(R"({"gold": 70, "food": 8, "finish": ?, "queue": ...})", in(60),
                                    job(QueueInfo::healing, 107000, 60)));
    };
    heal();
    EXPECT_EQ(server.sent("hospital.cure").at(0)["107101"], "5");
    EXPECT_THAT((std::vector{army()->getTotalDead(), army()->getTotalTreat(), player().gold}),
                ElementsAre(25, 25, 70));
    EXPECT_EQ(army()->treatFinishTime, worldTime() + 60);

    queues()->startCancelQueue(qidOf("hospital"));
    // The answer names the queue but no soldiers, so the client itself has to put the 25 back
    // among the wounded.
    reply("queue.cancel", R"({"queue": {"qid": 1, "type": 3}})");
    EXPECT_THAT((std::vector{army()->getTotalDead(), army()->getTotalTreat()}), ElementsAre(50, 0));

    heal();
    Listener ends({ArmyController::healingChange});
    // The clock is moved to the end of the job first; the game then runs for a little over a
    // second to notice it.
    Clock::pass(60);
    pass(1100ms);
    // Only 107000 is listed, and its numbers are taken as they stand. The client settles 107101
    // itself: 100 + 5 at home and 20 - 5 still wounded, hence 11 + 15 = 26.
    reply("hospital.cure.done",
          R"({"army": [{"id": 107000, "free": 320}], "hospital": [{"id": 107000, "dead": 11}]})");
    EXPECT_EQ(soldiers("107000").free, 320);
    EXPECT_EQ(soldiers("107101").free, 105);
    EXPECT_THAT((std::vector{army()->getTotalDead(), army()->getTotalTreat()}), ElementsAre(26, 0));
    EXPECT_THAT(ends.heard, SizeIs(1));
}

TEST_F(ArmyRequests, DismissalsMayBeAnsweredInAnyOrder)
{
    // Three requests are open together and are answered in reverse, so the key must decide which
    // records an answer touches.
    for (const char* key : {fireandcomman::soldiers, fireandcomman::traps, fireandcomman::wounded})
        (new fireandcomman("107000", 1, key))->sendAndRelease();
    // The bare 5 is no record and must be skipped without losing the entry before it.
    reply("hospital.fire", R"({"hospital": [{"id": 107000, "dead": 29}, 5]})");
    reply("fort.destory", R"({"id": 107900, "free": 39})");
    reply("army.fire", R"({"id": 107000, "free": 299})");
    EXPECT_THAT((std::vector{soldiers("107000").free, traps("107900").free, wounded("107000").dead}),
                ElementsAre(299, 39, 29));
}

TEST_F(ArmyRequests, ASpeedUpTakesItsItemOnlyWhenItIsSent)
{
    ToolInfo& item = ToolController::getInstance()->m_toolInfos[200201];
    item.setCNT(1);
    // With no job in the queue the call returns true, yet it sends nothing and the item stays.
    EXPECT_TRUE(army()->costCD(10700001, "200201"));
    EXPECT_EQ(item.getCNT(), 1);

    work(QueueInfo::infantry, 107000);
    EXPECT_TRUE(army()->costCD(10700001, "200201"));
    // The item is spent on sending, before an answer comes, so a second call finds none left and
    // returns false.
    EXPECT_FALSE(army()->costCD(10700001, "200201"));
    EXPECT_EQ(item.getCNT(), 0);
    EXPECT_THAT(server.sent("queue.ccd"), SizeIs(1));
}

TEST_F(ArmyRequests, PushesSetTheCounts)
{
    Listener changes({ArmyController::armyNumChange});
    push("army.info", R"({"soldiers": [{"id": 107000, "free": -3, "march": 9}, {"id": 107555, "free": 1}],
        "fort": [{"id": 107900, "free": 2}]})");
    push("army.info", R"({"soldiers": "none"})");
    push("army.open", R"({"id": 107200, "free": 11})");
    push("fort.open", R"({"id": 107910, "free": 5})");
    push("army.food", R"({"food": 123})");
    push("hospital.receive", R"({"hospital": [{"id": 107000, "dead": 1}, "x", {"id": 107200, "dead": 4}]})");
    EXPECT_THAT(changes.heard, SizeIs(2));
    // The -3 at home counts as 0, which leaves the 9 on the march; 107101 keeps its 100, and
    // army.open adds 107200 with 11.
    EXPECT_EQ(army()->getTotalArmy(), 9 + 100 + 11);
    EXPECT_EQ(army()->getTotalFortNum(), 7);
    EXPECT_FALSE(traps("107910").isArmy);
    // 1 + 20 + 4: 107101 is not named and keeps its 20, and the "x" is passed over.
    EXPECT_EQ(army()->getTotalDead(), 25);
    EXPECT_EQ(global()->resourceInfo.food, 123);
}

TEST_F(ArmyRequests, AMarchTakesWhatIsAtHomeAndLeavesWithItsPush)
{
    global()->drillsArmy = {{"ground", 400}, {"small", 100}};
    FunBuildController::getInstance()->m_marchBase = 100;
    global()->generalMap["hero"].status = 1;
    troops()->maxSelected = 5;
    troops()->generalsToSend[0] = "hero";
    // A march holds the ground's own room plus the base: 500 for "ground", 200 for "small",
    // nothing for an unknown one. So 500 is cut to the 300 at home, -9 to 0, and 250 to 200. A
    // later choice for the same kind replaces the earlier one.
    const struct
    {
        const char* id;
        int asked;
        const char* ground;
        int chosen;
    } steps[] = {{"107000", 50, "none", 0},     {"107000", 500, "ground", 300}, {"107000", -9, "ground", 0},
                 {"107000", 250, "small", 200}, {"107000", 120, "ground", 120}, {"107101", 10, "ground", 10}};
    troops()->tmpFreeData = {{"107000", 300}, {"107101", 100}};
    for (const auto& [id, asked, ground, chosen] : steps)
        EXPECT_EQ(troops()->updateTmpBattleData(id, asked, id, ground), chosen) << asked;
    troops()->changeArrTime();
    EXPECT_EQ(troops()->minSpeed, 20);
    EXPECT_EQ(troops()->totalLoad, 120 * 6 + 10 * 9);
    EXPECT_EQ(troops()->selectedCount, 2);

    troops()->retSaveBattle(); // of a march that was not chosen here
    EXPECT_EQ(soldiers("107000").free, 300);
    EXPECT_EQ(troops()->saveBattle()->getInt("107000"), 120);
    troops()->retSaveBattle();
    // The 120 chosen leave home, 300 - 120, and join the 50 already marching.
    EXPECT_THAT((std::vector{soldiers("107000").free, soldiers("107000").march}), ElementsAre(180, 170));
    EXPECT_EQ(global()->generalMap["hero"].status, 2);

    global()->effectValues = {{56, 50}, {8, 10}};
    global()->troopEditKey = "ground";
    // (400 + 100 + 50) * 1.1 = 605: effect 56 adds heads, then effect 8 adds its percentage to the
    // sum.
    EXPECT_EQ(troops()->getCurCanLoadNums(), 605);
}

TEST_F(ArmyRequests, TheWallKeepsItsDefendersUntilTheServerAgrees)
{
    global()->generalMap["a"];
    push("defence.push", R"({"defense": {"a": 3}})");
    EXPECT_EQ(global()->generalMap["a"].status, 1);

    // A 0 here takes "a" out of the selection, so the request lists "b" alone; the -1 below keeps
    // autoType out of it.
    troops()->updateTmpDefenceHeroData("a", 0);
    troops()->updateTmpDefenceHeroData("b", 1);
    troops()->saveDefence(-1, false);
    reply("wall.defence", refusal);
    const Received sent = server.sent("wall.defence").at(0);
    EXPECT_TRUE(sent.has("b") && !sent.has("a") && !sent.has("autoType"));
    EXPECT_THAT(troops()->defenceData, ElementsAre(Pair("a", 3)));

    troops()->saveDefence(1, false);
    reply("wall.defence", R"({"defense": {"b": 0}})");
    // The answer replaces the whole map, and in it 0 is a value like any other: "b" stays with it.
    EXPECT_THAT(troops()->defenceData, ElementsAre(Pair("b", 0)));

    for (int round = 0; round < 2; ++round)
    {
        // Set back in both rounds so that both ask for the same change. The first has no answer
        // yet, and the second must send nothing.
        troops()->autoType = 1;
        troops()->saveAutoDefence(0);
    }
    EXPECT_THAT(server.sent("wall.auto.def"), SizeIs(1));
}

TEST_F(ArmyRequests, ALogOutLeavesNothingOfTheArmy)
{
    push("defence.push", R"({"defense": {"a": 3}})");
    push("hospital.receive", json(R"({"hospital": [{"id": 107200, "heal": 4, "finish": ?}]})", in(60)));
    // Without this the zero expected after the log-out would prove nothing.
    ASSERT_NE(army()->treatFinishTime, 0);
    LogoutCommand::resetClient();
    EXPECT_EQ(army()->treatFinishTime, 0);
    EXPECT_THAT(troops()->defenceData, IsEmpty());
}
