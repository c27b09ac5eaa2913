/*
 * Checks where RewardGrid puts its rewards and how many rows it reports. Four fit in a row, 140
 * apart and 160 between rows. The same holder is filled again and again, so the exact number of
 * children also proves that fill() empties it first.
 */
#include "view/shapes/RewardGrid.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "kit/Game.h"
#include "kit/ServerData.h"

namespace
{
using RewardGridTest = Game;

ValueArray* rewards(int count)
{
    ValueArray* list = ValueArray::create();
    for (int i = 0; i < count; ++i)
        list->add(serverData(R"({"type": "3", "value": "25000"})"));
    return list;
}

TEST_F(RewardGridTest, CentresTheFirstRowAndGoesOnBelowIt)
{
    // Nine rewards need three rows: the last stands alone at the left, at -9 - 2 * 160 = -329.
    const struct
    {
        int count;
        int rows;
        Point first;
        Point last;
    } cases[] = {
        {1, 1, {0, -9}, {0, -9}},      {2, 1, {-70, -9}, {70, -9}},      {3, 1, {-140, -9}, {140, -9}},
        {4, 1, {-210, -9}, {210, -9}}, {5, 2, {-210, -9}, {-210, -169}}, {9, 3, {-210, -9}, {-210, -329}},
    };
    Node* holder = Node::create();
    for (const auto& one : cases)
    {
        EXPECT_EQ(RewardGrid().fill(holder, rewards(one.count)), one.rows);
        const auto& nodes = holder->getChildren();
        ASSERT_EQ(nodes.size(), one.count * 4u); // frame, picture, name and amount
        EXPECT_EQ(nodes[0]->getPosition(), one.first) << one.count;
        EXPECT_EQ(nodes[nodes.size() - 4]->getPosition(), one.last) << one.count;
        EXPECT_STREQ(static_cast<CCLabelQJ*>(nodes.back())->getString(), "+25,000");
    }
    // Without a list the old nodes still go, and one row is reported.
    EXPECT_EQ(RewardGrid().fill(holder, nullptr), 1);
    EXPECT_TRUE(holder->getChildren().empty());
}
} // namespace
