/*
 * Checks how ShownReward reads the server's different spellings of a reward into type, id and
 * amount. A plain value serves as both id and amount, except for type 7, where it is the id and
 * the amount stays 0. Where both are given, rewardAdd wins over count, so 2 is read and not 12.
 */
#include "view/shapes/ShownReward.h"
#include "controller/RewardController.h"
#include "kit/Game.h"
#include "kit/ServerData.h"

using ShownRewardTest = Game;

TEST_F(ShownRewardTest, IsReadFromEachFormThatTheServerSends)
{
    const struct
    {
        const char* entry;
        int type;
        int id;
        int amount;
    } cases[] = {
        {R"({"type": "5", "value": "1500"})", 5, 1500, 1500},
        {R"({"t": 3, "v": 40})", 3, 40, 40},
        {R"({"type": 7, "value": {"id": "200200", "num": 3}})", 7, 200200, 3},
        {R"({"type": 7, "value": {"itemId": "200200", "count": 12, "rewardAdd": 2}})", 7, 200200, 2},
        {R"({"type": 7, "value": {"itemId": "200200", "count": 12}})", 7, 200200, 12},
        {R"({"type": 7, "value": 200200})", 7, 200200, 0},
        {"{}", 0, 0, 0},
    };
    for (const auto& each : cases)
    {
        const ShownReward reward = ShownReward::read(serverData(each.entry));
        EXPECT_EQ(std::tie(reward.type, reward.id, reward.amount), std::tie(each.type, each.id, each.amount))
            << each.entry;
    }
}
