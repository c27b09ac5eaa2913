/*
 * Covers the window from the bottom up to 79 below its top with a tiled ground, added as a child
 * of the given node.
 */
#include "view/popup/alliance/TerritoryGround.h"

#include "Ext/Everyday.h"
#include "engine/director/Director.h"
#include "engine/node/Node.h"
#include "view/shapes/TiledGround.h"

#include <cmath>

void addTerritoryGround(Node* holder)
{
    constexpr float titleHeight = 79;
    const float top = std::trunc(Director::shared()->getWinSize().height - titleHeight);
    holder->addChild(TiledGround{.scaleX = screenZoom()}.upTo(top));
}
