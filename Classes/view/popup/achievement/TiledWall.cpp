/*
 * Adds a tiled ground that starts half a window below and left of the holder's origin, then lowers
 * the holder.
 */
#include "view/popup/achievement/TiledWall.h"

#include "engine/director/Director.h"
#include "engine/node/Node.h"
#include "view/shapes/TiledGround.h"

#include <cmath>

void addTiledWall(Node* holder, float extraHeight, float widening)
{
    if (!holder)
        return;
    const Size window = Director::shared()->getWinSize();
    // Cut to whole units: a window 641 wide gives trunc(-320.5) = -320.
    const float left = std::trunc(-std::trunc(window.width) / 2);
    const float top = std::trunc(window.height);
    const TiledGround wall{
        .left = left, .bottom = std::trunc(-top / 2), .anchor = {0, 1}, .scaleX = widening, .fadesIn = true};
    holder->addChild(wall.upTo(top));
    if (extraHeight > 0)
        holder->moveBy(0, -std::trunc(extraHeight));
}
