/*
 * Checks the army's arithmetic and records without waiting for requests: room, upkeep, training
 * and healing costs, the strongest march, the squares on the drill ground and the effect beside an
 * attacker. The cases set buildings, effect values and soldier counts in the shared data and then
 * ask the controller, which computes from whatever stands there at that moment. Changing one value
 * between two calls therefore shows its influence alone.
 */
#include "Ext/Everyday.h"
#include "controller/ActivityController.h"
#include "controller/WorldController.h"
#include "engine/node/Scene.h"
#include "kit/WithArmy.h"
#include "model/TrainInfo.h"
#include "scene/battle/AttackEffectManager.h"

#include <gmock/gmock.h>

#include <climits>

using testing::ElementsAre;

namespace
{
class ArmyRules : public WithArmy
{
};
} // namespace

TEST_F(ArmyRules, ARecordTakesOnlyWhatTheServerNames)
{
    ArmyInfo kind(
        serverData(json(R"({"id": 107301, "free": 5, "attack": 9, "train": 7, "finish": ?})", in(90))));
    // The record names neither grade nor power, and both read 1.
    EXPECT_EQ(kind.grade, 1);
    EXPECT_EQ(kind.power, 1);
    EXPECT_EQ(kind.getSheetIndex(), 203);
    EXPECT_EQ(kind.finishTime, worldTime() + 90);

    kind.setArmyInfo(serverData(R"({"free": 6})"));
    EXPECT_THAT((std::vector{kind.free, kind.attack, kind.train}), ElementsAre(6, 9, 7));
    EXPECT_NE(kind.finishTime, 0);

    // The copy is taken before either ends its training. With true the 7 in training vanish and 6
    // stay at home; without it they join the others, 6 + 7 = 13.
    ArmyInfo silent = kind;
    silent.setEndTime(0, true);
    kind.setEndTime(0);
    EXPECT_THAT((std::vector{silent.free, silent.train, kind.free, kind.train}), ElementsAre(6, 0, 13, 0));

    std::vector<std::string> texts;
    kind.getAttrDesc(1, texts);
    kind.getAttrDesc(3, texts);
    EXPECT_THAT(texts, ElementsAre("10790106", "10790116", "", ""));
    EXPECT_EQ(kind.getAttrIcon(-1), "");
}

TEST_F(ArmyRules, APaidTrainingOfGeneralsIsAvailableWhileItRuns)
{
    const auto now = static_cast<long long>(WorldController::getInstance()->getTime());
    // An end of 0 means that the training has no end, so it stays available; an end in the past
    // closes it. 320001 is not named in the data and stays available throughout.
    for (const auto& [end, available] : {std::pair{now + 5000, true}, {now - 5000, false}, {0LL, true}})
    {
        InitData::initTrain(serverData(json(R"({"train": [{"trainId": 320002, "end": ?}]})", end)));
        EXPECT_TRUE(global()->trainMap.at("320001")->available);
        EXPECT_EQ(global()->trainMap.at("320002")->available, available) << end - now;
    }
}

TEST_F(ArmyRules, RoomAndUpkeepFollowBuildingsAndEffects)
{
    build(411000031, 300);
    build(411000032, 200);
    build(419000001, 80);
    global()->effectValues = {{73, 100}, {57, 50}, {88, 5}, {64, 10}};
    EXPECT_EQ(army()->getMaxNumByType(ArmyController::woundedRoom, true), 500);
    // (500 + 100) * 1.5 = 900: effect 73 adds beds, then effect 57 adds its percentage. With true,
    // above, the two hospitals count alone.
    EXPECT_EQ(army()->getMaxNumByType(ArmyController::woundedRoom, false), 900);
    EXPECT_EQ(army()->getMaxNumByType(ArmyController::trapRoom, false), 85);
    EXPECT_EQ(army()->getMaxNumByType(3, false), 0);

    // A negative march counts as nobody: 300 + 50 + 101 = 451.
    soldiers("107101").march = -7;
    soldiers("107101").free = 101;
    EXPECT_EQ(army()->getTotalArmy(), 451);
    // 271.125 is rounded up.
    EXPECT_EQ(army()->getTotalUpKeep(), 272); // 301.25 less a tenth
    // A saving above one hundred percent must stop at 0 and not turn the upkeep negative.
    global()->effectValues[64] = 120;
    EXPECT_EQ(army()->getTotalUpKeep(), 0);
}

TEST_F(ArmyRules, TheSquaresShareADrillGround)
{
    // The expected squares are in the order cavalry, infantry and two further arms, and the same
    // order holds for the head counts added behind them. The second row reads 1, 3, 1, 1, 359,
    // 720, 0, 0 in full. From 3600 soldiers on, the squares add up to nine.
    const struct
    {
        int infantry;
        int cavalry;
        std::vector<int> squares;
    } cases[] = {
        {0, 0, {1, 1, 1, 1}},       {720, 359, {1, 3, 1, 1}},
        {3600, 0, {0, 9, 0, 0}},    {2160, 1440, {4, 5, 0, 0}}, // a share of 3.2 rounds up, one of 0.64 down
        {2160, 2160, {3, 6, 0, 0}},                             // of equals the first takes the rest
    };
    for (auto [infantry, cavalry, expected] : cases)
    {
        soldiers("107000").free = infantry;
        soldiers("107101").free = cavalry;
        expected.insert(expected.end(), {cavalry, infantry, 0, 0});
        EXPECT_EQ(army()->getSoldierSqerNum(), expected);
    }
}

TEST_F(ArmyRules, ABuildingOffersItsKnownKindsByLevel)
{
    // The list pairs a level with a kind. 107555 has no record, the 9 has no kind and 107900 is a
    // trap, so they drop out. The rest are sorted by level, 4 before 7, and the level is stored in
    // the record.
    EXPECT_THAT(army()->getCreateSoldierIds("7;107000|1;107555|4;107101|9|2;107900", false),
                ElementsAre("107101", "107000"));
    EXPECT_EQ(soldiers("107000").unlockLevel, 7);
    EXPECT_THAT(army()->getCreateSoldierIds("7;107000|2;107900", true), ElementsAre("107900"));
}

TEST_F(ArmyRules, TheStrongestMarchComesFromTheBestIdleGround)
{
    auto& marches = WorldController::getInstance()->curMarchTroops;
    // A 1 marks a ground whose troops are out. That rules out "away" in spite of its 900 places,
    // and "idle" with 150 is the best one left.
    marches = {{"small", 0}, {"idle", 0}, {"away", 1}};
    for (const auto& [uuid, level, size] : {std::tuple{"small", 1, 50}, {"idle", 2, 150}, {"away", 3, 900}})
    {
        FunBuildInfo& ground = build(427000020 + level, size);
        ground.uuid = uuid;
        ground.level = level;
        ground.isUnlocked = true;
    }
    // The stronger kind fills the march first: its 100 at home count 2.5 each, and the other 50
    // places go to soldiers of 1. With effect 8 at 20 the room grows to 180, which leaves 80 of
    // them.
    EXPECT_EQ(army()->refreshCurArmsMax(), 100 * 2.5 + 50);
    global()->effectValues[8] = 20;
    EXPECT_EQ(army()->refreshCurArmsMax(), 100 * 2.5 + 80) << "an item enlarges it";
    marches.clear();
    EXPECT_EQ(army()->refreshCurArmsMax(), 0);
}

TEST_F(ArmyRules, TimesAndPricesRoundAsTheServers)
{
    EXPECT_EQ(army()->getTrainTime(100, soldiers("107101")), 1000);
    build(410000038, 0, 50);
    build(410000039, 0, 50);
    global()->effectValues = {{66, 25}, {114, 25}, {67, 20}, {108, 10}, {121, 50}};
    EXPECT_EQ(army()->getTrainTime(100, soldiers("107101")), 333);
    EXPECT_EQ(army()->getTrainTime(100, soldiers("107000")), 400);
    EXPECT_EQ(army()->getTrainTime(3, traps("107900")), 150);
    EXPECT_EQ(army()->getTreatFood(100, wounded("107000")), 449);
    EXPECT_EQ(army()->getTreatTime(101, wounded("107000")), 202);

    global()->crossKingdomFight = true;
    ActivityController* war = ActivityController::getInstance();
    war->m_ckfHealDivisor = 2;
    war->m_ckfHealExponent = 0.5f;
    // The 202 from above are divided by 2 and raised to 0.5: the root of 101, cut to 10.
    EXPECT_EQ(army()->getTreatTime(101, wounded("107000")), 10);
    // The controller is shared, so the factors are set back to values that change nothing.
    war->m_ckfHealDivisor = 1;
    war->m_ckfHealExponent = 1;

    // A sum too large for an int stops at INT_MAX instead of wrapping round.
    EXPECT_EQ(army()->getTrainFood(INT_MAX, soldiers("107000")), INT_MAX);
    EXPECT_EQ(army()->getTrainTime(1000000, soldiers("107000")), 4000000);
    EXPECT_EQ(army()->getTreatFood(5, TreatInfo(serverData(R"({"id": 107555})"))), 0);
    // Asking for the unknown 107555 must not leave an empty record in the map.
    EXPECT_EQ(global()->armyMap.size(), 2u);
}

TEST_F(ArmyRules, TheStocksHealTheHighestTierFirst)
{
    // Food goes to 107101 first: 455 heals its 20 and ten of the others, 130 heals six and none of
    // the others. A negative stock heals nobody. With a saving of 100 healing is free, so an empty
    // stock is enough for all 50.
    const struct
    {
        int food;
        float saving;
        int higher;
        int lower;
    } cases[] = {{9000, 0, 20, 30}, {455, 0, 20, 10}, {130, 0, 6, 0}, {-5, 0, 0, 0}, {0, 100, 20, 30}};
    for (const auto& [food, saving, higher, lower] : cases)
    {
        global()->resourceInfo.food = food;
        global()->resourceInfo.wood = 9000;
        global()->effectValues[108] = saving;
        // Cleared so that a count left by the row before cannot pass for this row's result.
        wounded("107000").toHeal = 0;
        EXPECT_EQ(army()->getTreatSolidierMaxNum(), higher + lower) << food;
        EXPECT_EQ(wounded("107101").toHeal, higher) << food;
        EXPECT_EQ(wounded("107000").toHeal, lower) << food;
    }
}

TEST_F(ArmyRules, AnAttackerHasOneEffectBesideHim)
{
    Node* field = Node::create();
    Node* soldier = Node::create();
    scene()->addChild(field);
    field->addChild(soldier, 7);
    AttackEffectManager* effects = AttackEffectManager::shared();
    // An unknown name adds nothing, so the soldier stays the field's one child.
    effects->addAttackEffect(soldier, "nobody", "W", false);
    EXPECT_EQ(field->getChildrenCount(), 1);

    effects->addAttackEffect(soldier, "swordsman", "W", false);
    // The second effect replaces the first: the field gains one holder, drawn just above the
    // soldier at 7 + 1, and the holder has one child.
    effects->addAttackEffect(soldier, "swordsman", "NW", true);
    ASSERT_EQ(field->getChildrenCount(), 2);
    Node* holder = field->getChildren().back();
    EXPECT_EQ(holder->getZOrder(), 8);
    ASSERT_EQ(holder->getChildrenCount(), 1);
    EXPECT_EQ(holder->getChildren().back()->getPosition(), Point(21, 36));

    effects->removeAttackEffect(soldier);
    EXPECT_EQ(field->getChildrenCount(), 1);
}
