/*
 * Moves a row of equal tiles to the left and sets it back by whole tile widths, so the pictures
 * still line up after the jump. create lays the tiles, onEnter starts the updates, and update
 * shifts the batch as one instead of each tile.
 */
#include "Ext/GUI/RollingSprite.h"

#include "Ext/CCLoadSprite.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrame.h"

#include <algorithm>
#include <cmath>

RollingSprite* RollingSprite::create(const std::string& frameName, float speed)
{
    auto* band = createWith<RollingSprite>(&Node::init);
    band->m_speed = speed;
    band->layTiles(frameName);
    return band;
}

void RollingSprite::layTiles(const std::string& frameName)
{
    SpriteFrame* frame = CCLoadSprite::loadResource(frameName);
    m_batch = SpriteBatch::createWithTexture(frame->getTexture(), 5);
    addChild(m_batch);
    const float window = Director::shared()->getWinSize().width;
    // At least 1, or the loop below would never end. With a width of 100 and a window of 320,
    // tiles go to 0, 100, 200, 300 and 400.
    const float width = std::max(std::floor(frame->getOriginalSize().width), 1.f);
    // One more than the window holds comes in from the right.
    for (float x = 0; x < window + width; x += width)
    {
        Sprite* tile = Sprite::createWithSpriteFrame(frame);
        tile->setAnchorPoint({0, 1});
        tile->setPosition(x, 0);
        m_batch->addChild(tile);
    }
}

void RollingSprite::onEnter()
{
    Node::onEnter();
    scheduleUpdate();
}

void RollingSprite::onExit()
{
    removeAllChildren();
    m_batch = nullptr;
    unscheduleAllSelectors();
    unscheduleUpdate();
    Node::onExit();
}

void RollingSprite::update(float seconds)
{
    if (!m_batch || !m_batch->getChildrenCount())
        return;
    const float width = std::floor(m_batch->getChildren().front()->getContentSize().width);
    float x = m_batch->getPositionX() - m_speed * seconds;
    // Takes off all full widths at once, even after a long frame: with a width of 100, -250
    // becomes -50. Testing the width avoids a division by zero.
    if (x < -width && width > 0)
        x += width * std::floor(-x / width);
    m_batch->setPositionX(x);
}
