/*
 * Stacks tiles of one frame from bottom upwards in a single batch; with top at or below bottom the
 * batch stays empty.
 */
#include "view/shapes/TiledGround.h"

#include "Ext/CCLoadSprite.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/SpriteFrame.h"

#include <algorithm>
#include <cmath>

Node* TiledGround::upTo(float top) const
{
    SpriteBatch* column = SpriteBatch::createWithTexture(CCLoadSprite::loadResource(frame)->getTexture());
    for (float y = bottom; y < top;)
    {
        Sprite* tile = CCLoadSprite::createSprite(frame);
        tile->setAnchorPoint(anchor);
        tile->setScale(scaleX, scaleY);
        tile->setPosition(left, y);
        if (fadesIn)
            tile->runAction(FadeIn::create(0.5f));
        column->addChild(tile);
        // A height of 50.7 moves on by 50. The least step is 1, since a frame without height would
        // keep the loop going for ever.
        y += std::max(std::trunc(tile->getContentSize().height), 1.f);
    }
    return column;
}
