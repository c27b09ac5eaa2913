/*
 * Fights real hunts against the local server and checks what they leave in the bag and on the
 * ladder of levels. Each test notes its item counts, sends militia with hunt(), which returns once
 * the fight is over, and compares. The player starts with no monster beaten, so a change of the
 * highest level comes from the hunt itself.
 */
#include "Net/command/WorldMarchCommand.h"
#include "controller/ToolController.h"
#include "engine/base/ValueDict.h"
#include "kit/OnMap.h"
#include "model/ToolInfo.h"

namespace
{
class Prey : public OnMap
{
protected:
    /** Of one who hasn't beaten a monster yet. */
    void begin() override
    {
        OnMap::begin();
        Server::changesPlayer(R"({"lord": {"pveLevel": 0}})");
    }
    /** Sends militia there and waits until they have fought. */
    void hunt(const Point& target, int soldiers)
    {
        ValueDict* army = ValueDict::create();
        army->set("107000", soldiers);
        (new WorldMarchCommand(at(target), MarchMethodType::hunt, "", 1, army))->sendAndRelease();
        pass(100ms);
        // The first march in the list is taken for the one just sent, so no other may be under
        // way. Its end time gives the wait, and the 400 ms after it let the results arrive.
        ASSERT_FALSE(world->marchInfo.empty());
        wait(std::chrono::duration<double, std::milli>(world->marchInfo.begin()->second.endTime -
                                                       world->getTime()));
        pass(400ms);
    }
    static int count(int item) { return ToolController::getInstance()->getToolInfoById(item).getCNT(); }
};
} // namespace

TEST_F(Prey, ABeatenMonsterLeavesWhatItsCardShowsAndOpensTheNextLevel)
{
    const int before = count(200201);
    hunt(monster, 80);
    EXPECT_EQ(count(200201), before + 1);
    EXPECT_EQ(world->maxMonsterLevelKilled, 1);
    // A new log-in brings the server's own account, which shows that the loot and the level were
    // stored there too and not just counted in the game.
    logInAgain();
    EXPECT_EQ(count(200201), before + 1);
    EXPECT_EQ(world->maxMonsterLevelKilled, 1);
}

TEST_F(Prey, ABossLeavesAllAndIsNoStepOfTheLadder)
{
    Server::changesPlayer(R"({"effect": {"301": 100000}})");
    const int items[] = {200203, 200512, 200803};
    std::vector<int> before;
    for (const int item : items)
        before.push_back(count(item));
    hunt(boss, 400);
    for (size_t i = 0; i < std::size(items); ++i)
        EXPECT_EQ(count(items[i]), before[i] + 1) << items[i];
    // The boss is beaten, as its items prove, yet the highest level stays at 0.
    EXPECT_EQ(world->maxMonsterLevelKilled, 0);
}
