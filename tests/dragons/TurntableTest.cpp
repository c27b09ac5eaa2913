/*
 * Tests the wheel's controller without its panel: first what visits by other players' dragons do
 * to resources and soldiers, then the way from a paid spin over the choice of a player to the
 * march. Everything runs on shared singletons, so each check sets the amounts it depends on.
 */
#include "kit/Listener.h"
#include "kit/Told.h"
#include "kit/World.h"

#include "controller/DragonTurntableController.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "controller/TrainDragonController.h"
#include "model/ArmyInfo.h"

#include <gmock/gmock.h>

using testing::IsEmpty;

namespace
{
class Turntable : public World
{
protected:
    static DragonTurntableController* wheel() { return DragonTurntableController::getInstance(); }
    // Takes the members without braces, so that a visit can be written as a bare list of fields.
    void visited(const std::string& members) { push("mydragon.op.data", "{" + members + "}"); }
};
} // namespace

TEST_F(Turntable, AnotherPlayersDragonTakesOrBrings)
{
    GlobalData* global = GlobalData::shared();
    // The kind of resource stands in rType when type is "resource", and otherwise in type itself.
    // Starting from 1000 iron, a theft takes num, or num_dec when opType is 1 (1000 - 300 = 700),
    // while a gift adds the full num. An unknown kind or an error code changes nothing.
    const std::pair<const char*, int> visits[] = {
        {R"("type": "resource", "rType": "IRON", "num": 500)", 500},
        {R"("type": "resource", "rType": "IRON", "num": 500, "opType": 1, "num_dec": 300)", 700},
        {R"("type": "IRON", "add": true, "num": 500, "opType": 1, "num_dec": 300)", 1500},
        {R"("type": "resource", "rType": "SILVER", "num": 500)", 1000},
        {R"("type": "IRON", "num": 500, "errorCode": "102197")", 1000},
    };
    for (const auto& [visit, left] : visits)
    {
        global->resourceInfo.iron = 1000;
        visited(visit);
        EXPECT_EQ(global->resourceInfo.iron, left) << visit;
    }

    ArmyInfo& soldiers = global->armyMap["107000"];
    soldiers.power = 2.5;
    visited(R"("type": "soldiers", "armyId": "107000", "add": true, "num": 11)");
    visited(R"("type": "soldiers", "armyId": "107000", "num": 4,
        "award": [{"type": 7, "value": {"itemId": 200201, "count": 3}}])");
    // 11 arrive and 4 leave. The power is 11 * 2.5 = 27.5, kept as 27, and the loss takes nothing
    // off it.
    EXPECT_EQ(soldiers.free, 7);
    EXPECT_EQ(global->playerInfo.armyPower, 27);
    EXPECT_EQ(ToolController::getInstance()->getToolInfoById(200201).getCNT(), 3);
}

TEST_F(Turntable, ASpinIsPaidAndItsActionWaitsUntilTheDragonSetsOut)
{
    GlobalData* global = GlobalData::shared();
    global->playerInfo.gold = 100;
    world->currentStamina = 50;
    const Listener waiting({DragonTurntableController::getLastReward});
    const Listener flights({DragonTurntableController::dragonFliesOut});
    wheel()->initTurntableBaseInfo(serverData(R"({"last_award": 4})"), 0, 0);
    // The payment is the 30 gold and 5 stamina passed in; gold_cost in the data is not what is
    // taken here.
    wheel()->initTurntableBaseInfo(serverData(R"({"gold_cost": 20})"), 30, 5);
    EXPECT_EQ(global->playerInfo.gold, 70);
    EXPECT_EQ(world->currentStamina, 45);
    EXPECT_EQ(waiting.heard.size(), 2u);

    TrainDragonInfo& dragon = TrainDragonController::getInstance()->m_dragonMap["d"];
    dragon.uuid = "d";
    // An entry that is not a record must be skipped without spoiling the rest.
    const ValueDict* offer =
        serverData(R"({"array": ["noise", {"uid": "bo", "rType": "FOOD", "num": 200}]})");
    wheel()->initSupportUserInfo(offer->getArray("array"), DragonTurntableController::support, "d");
    // Players are kept apart by action, so one offered for support is not found for a steal.
    EXPECT_FALSE(wheel()->getmatchedUserInfo("bo", DragonTurntableController::steal));
    // Support hands over the 200 food of the offer, so 199 falls one short and only brings a hint.
    global->resourceInfo.food = 199;
    wheel()->handleDragonAction(DragonTurntableController::support, "d", 77, "bo", true);
    EXPECT_EQ(takeHints(), localText("102197"));
    global->resourceInfo.food = 200;
    wheel()->handleDragonAction(DragonTurntableController::support, "d", 77, "bo", false);
    // With false as the last argument the award keeps waiting, although the food would now
    // suffice.
    EXPECT_TRUE(wheel()->m_hasLastAward);

    wheel()->handleDragonAction(DragonTurntableController::support, "d", 77, "bo", true);
    wheel()->handleDragonAction(DragonTurntableController::steal, "unknown", 78, "cy", true);
    const std::vector<Received> marches = server.sent("world.march");
    // The dragon "unknown" is not in the map, so its order sends no march.
    ASSERT_EQ(marches.size(), 1u);
    EXPECT_EQ(marches[0]["type"], "13");
    EXPECT_EQ(marches[0]["point"], "77");
    EXPECT_EQ(marches[0]["my_dragon"], "d");
    EXPECT_FALSE(dragon.selected);
    EXPECT_FALSE(wheel()->m_hasLastAward);
    EXPECT_THAT(wheel()->m_supportUsers, IsEmpty());
    EXPECT_EQ(flights.heard.size(), 2u);
    // Has to come last, because the reference to the dragon points into this map.
    TrainDragonController::getInstance()->m_dragonMap.clear();
}
