/*
 * Checks that addOnGround adds two children, the ground first, and scales each until its longer
 * side has the size asked for, here 80 and 45.
 */
#include "view/shapes/QualityGround.h"
#include "Ext/CCLoadSprite.h"
#include "engine/draw/Sprite.h"
#include "kit/Game.h"

using QualityGroundTest = Game;

TEST_F(QualityGroundTest, APictureAndItsGroundAreFittedToTheirSizes)
{
    Node* holder = Node::create();
    addOnGround(holder, 3, 80, CCLoadSprite::createSprite("ui_gold.png"), 45);
    ASSERT_EQ(holder->getChildrenCount(), 2);
    for (const auto& [child, size] : {std::pair(0, 80), {1, 45}})
    {
        const Size shown = holder->getChildren()[child]->boundingBox().size;
        EXPECT_NEAR(std::max(shown.width, shown.height), size, 0.1);
    }
}
