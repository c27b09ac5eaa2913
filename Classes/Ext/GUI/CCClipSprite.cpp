/*
 * Draws only a share of a sprite, measured from one side, and animates that share.
 * CCProgressAppear hands over its direction when it starts and writes the horizontal or vertical
 * share at each update; visit turns the share into a rectangle and clips the picture to it. On any
 * other kind of target the action logs an error and its updates do nothing.
 */
#include "Ext/GUI/CCClipSprite.h"

#include "Ext/GUI/CCClipNode.h"
#include "engine/base/Log.h"
#include "engine/draw/Renderer.h"

CCClipSprite* CCClipSprite::createWithSpriteFrame(SpriteFrame* frame)
{
    return frame ? createWith<CCClipSprite>(&Sprite::initWithSpriteFrame, frame) : nullptr;
}

Rect CCClipSprite::visiblePart() const
{
    // At 200 by 100 with a share of 0.25, right gives {150, 0, 50, 100}. Shares are not clamped.
    const Size& size = getContentSize();
    const float width = size.width * m_progressX;
    const float height = size.height * m_progressY;
    switch (m_direction)
    {
    case ClipProgressDirection::left:
        return {0, 0, width, size.height};
    case ClipProgressDirection::right:
        return {size.width - width, 0, width, size.height};
    case ClipProgressDirection::bottom:
        return {0, 0, size.width, height};
    case ClipProgressDirection::top:
        return {0, size.height - height, size.width, height};
    default:
        LOG_ERROR("CCClipSprite error: error direction!");
        return {};
    }
}

void CCClipSprite::visit()
{
    if (!isVisible())
        return;
    if (m_direction == ClipProgressDirection::all)
    {
        Sprite::visit();
        return;
    }
    const Rect part = visiblePart();
    // Both shares start at 0: with a direction but no share yet, nothing is drawn.
    if (part.size.width <= 0 || part.size.height <= 0)
        return;
    const Clipping clipping(CCClipNode::rectOnTarget(this, part));
    if (!clipping.isEmpty())
        Sprite::visit();
}

CCProgressAppear* CCProgressAppear::create(float duration, ClipProgressDirection direction, float delta)
{
    return createWith<CCProgressAppear>(&CCProgressAppear::initWithDirection, duration, direction, delta);
}

bool CCProgressAppear::initWithDirection(float duration, ClipProgressDirection direction, float delta)
{
    m_direction = direction;
    m_delta = delta;
    m_startX = m_startY = 0;
    return initWithDuration(duration);
}

void CCProgressAppear::startWithTarget(Node* target)
{
    ActionInterval::startWithTarget(target);
    m_sprite = dynamic_cast<CCClipSprite*>(target);
    if (!m_sprite)
    {
        LOG_ERROR("This only for CCClipSprite!");
        return;
    }
    m_sprite->setProgressDirection(m_direction);
    // A delta of 0.25 on a share of 0.5 ends at 0.75, while a delta of 1 runs from 0 to 1.
    const bool goesOn = m_delta < 1;
    m_startX = goesOn ? m_sprite->getProgressX() : 0;
    m_startY = goesOn ? m_sprite->getProgressY() : 0;
}

void CCProgressAppear::update(float share)
{
    if (!m_sprite)
        return;
    if (m_direction == ClipProgressDirection::left || m_direction == ClipProgressDirection::right)
        m_sprite->setProgressX(m_delta * share + m_startX);
    else
        m_sprite->setProgressY(m_delta * share + m_startY);
}

void CCProgressAppear::stop()
{
    m_sprite = nullptr;
    ActionInterval::stop();
}

CCProgressAppear* CCProgressAppear::reverse() const
{
    // Opposite sides are negatives of each other, so left, 1, becomes right, -1.
    return create(getDuration(), static_cast<ClipProgressDirection>(-static_cast<int>(m_direction)), 1);
}
