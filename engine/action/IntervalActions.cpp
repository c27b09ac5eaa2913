/*
 * Changes position, scale, rotation, opacity, color or visibility of a node over time.
 * `startWithTarget()` reads the node's present state, and `update()` computes the new value from
 * that state and the share, not from the last frame. The same action can therefore be started
 * again and goes on from where the node then is. The "to" kinds work out their way at the start
 * from a fixed end, while the "by" kinds carry the change itself, which is what makes them
 * reversible.
 */
#include "engine/action/IntervalActions.h"

#include "engine/draw/Sprite.h"

#include <algorithm>
#include <cmath>

namespace
{
// The share is not limited: from 0 to 10 at 1.1 gives 11.
float between(float start, float end, float share)
{
    return start + (end - start) * share;
}

/** An easing may overshoot, a byte cannot. */
uint8_t between(uint8_t start, uint8_t end, float share)
{
    // Limited before the cast, which would wrap round: from 200 to 255 at share 1.2 is 266 and
    // would become 10 instead of 255.
    return static_cast<uint8_t>(std::lround(
        std::clamp(between(static_cast<float>(start), static_cast<float>(end), share), 0.f, 255.f)));
}
} // namespace

DelayTime* DelayTime::create(float duration)
{
    return autoreleased(new DelayTime(duration));
}

MoveBy* MoveBy::create(float duration, const Point& way)
{
    return autoreleased(new MoveBy(duration, way));
}

void MoveBy::startWithTarget(Node* target)
{
    ActionInterval::startWithTarget(target);
    m_start = target->getPosition();
}

void MoveBy::update(float share)
{
    // Sets the place instead of adding to it, so skipped frames leave no error. It also overrides
    // what else has moved the node since the start.
    getTarget()->setPosition(Point(m_start.x + m_way.x * share, m_start.y + m_way.y * share));
}

ActionInterval* MoveBy::reverse() const
{
    return create(getDuration(), Point(-m_way.x, -m_way.y));
}

MoveTo* MoveTo::create(float duration, const Point& position)
{
    return autoreleased(new MoveTo(duration, position));
}

void MoveTo::startWithTarget(Node* target)
{
    MoveBy::startWithTarget(target);
    // Needs `m_start`, so the base has to start first. From x 10 to x 30 the way is 20.
    m_way = Point(m_end.x - m_start.x, m_end.y - m_start.y);
}

void MoveTo::update(float share)
{
    // Start plus way can miss the end by rounding, so the last update sets it exactly.
    if (share == 1)
        getTarget()->setPosition(m_end);
    else
        MoveBy::update(share);
}

JumpBy* JumpBy::create(float duration, const Point& way, float height, int jumps)
{
    return autoreleased(new JumpBy(duration, way, height, jumps));
}

void JumpBy::startWithTarget(Node* target)
{
    ActionInterval::startWithTarget(target);
    m_start = target->getPosition();
}

void JumpBy::update(float share)
{
    // The place within the current jump, from 0 to 1. With 2 jumps a share of 0.25 gives 0.5,
    // where 4 * 0.5 * 0.5 is 1 and the node is at full height. At share 1 the remainder is 0, so
    // it lands without extra height.
    const float hop = std::fmod(share * static_cast<float>(m_jumps), 1.f);
    getTarget()->setPosition(
        Point(m_start.x + m_way.x * share, m_start.y + m_way.y * share + m_height * 4 * hop * (1 - hop)));
}

ActionInterval* JumpBy::reverse() const
{
    return create(getDuration(), Point(-m_way.x, -m_way.y), m_height, m_jumps);
}

JumpTo* JumpTo::create(float duration, const Point& position, float height, int jumps)
{
    return autoreleased(new JumpTo(duration, position, height, jumps));
}

void JumpTo::startWithTarget(Node* target)
{
    JumpBy::startWithTarget(target);
    // Replaces the way on each start, as the node may begin elsewhere; `JumpBy::update()` does the
    // rest.
    m_way = Point(m_end.x - m_start.x, m_end.y - m_start.y);
}

BezierTo* BezierTo::create(float duration, const BezierPoints& points)
{
    return autoreleased(new BezierTo(duration, points));
}

void BezierTo::startWithTarget(Node* target)
{
    ActionInterval::startWithTarget(target);
    m_start = target->getPosition();
}

// A cubic Bézier curve, whose four weights add up to 1. At share 0.5 they are 1/8, 3/8, 3/8 and
// 1/8; at 0 and 1 only the start or the end counts. The control points pull the path without lying
// on it in general.
void BezierTo::update(float share)
{
    const float rest = 1 - share;
    const float weights[] = {rest * rest * rest, 3 * share * rest * rest, 3 * share * share * rest,
                             share * share * share};
    const Point* const points[] = {&m_start, &m_points.control1, &m_points.control2, &m_points.end};
    Point place;
    for (int i = 0; i < 4; ++i)
        place = Point(place.x + weights[i] * points[i]->x, place.y + weights[i] * points[i]->y);
    getTarget()->setPosition(place);
}

ScaleTo* ScaleTo::create(float duration, float scale)
{
    return create(duration, scale, scale);
}

ScaleTo* ScaleTo::create(float duration, float scaleX, float scaleY)
{
    return autoreleased(new ScaleTo(duration, scaleX, scaleY));
}

void ScaleTo::startWithTarget(Node* target)
{
    ActionInterval::startWithTarget(target);
    m_startX = target->getScaleX();
    m_startY = target->getScaleY();
}

void ScaleTo::update(float share)
{
    getTarget()->setScaleX(share == 1 ? m_endX : between(m_startX, m_endX, share));
    getTarget()->setScaleY(share == 1 ? m_endY : between(m_startY, m_endY, share));
}

ScaleBy* ScaleBy::create(float duration, float factor)
{
    return create(duration, factor, factor);
}

ScaleBy* ScaleBy::create(float duration, float factorX, float factorY)
{
    return autoreleased(new ScaleBy(duration, factorX, factorY));
}

void ScaleBy::startWithTarget(Node* target)
{
    ScaleTo::startWithTarget(target);
    m_endX = m_startX * m_factorX;
    m_endY = m_startY * m_factorY;
}

ActionInterval* ScaleBy::reverse() const
{
    // The inverse factor leads back: 3 * (1 / 1.5) is 2.
    return create(getDuration(), 1 / m_factorX, 1 / m_factorY);
}

RotateBy* RotateBy::create(float duration, float degrees)
{
    return autoreleased(new RotateBy(duration, degrees));
}

void RotateBy::startWithTarget(Node* target)
{
    ActionInterval::startWithTarget(target);
    m_start = target->getRotation();
}

void RotateBy::update(float share)
{
    getTarget()->setRotation(m_start + m_way * share);
}

ActionInterval* RotateBy::reverse() const
{
    return create(getDuration(), -m_way);
}

RotateTo* RotateTo::create(float duration, float degrees)
{
    return autoreleased(new RotateTo(duration, degrees));
}

void RotateTo::startWithTarget(Node* target)
{
    RotateBy::startWithTarget(target);
    // Drops whole turns, so that a node at 730 degrees counts as 10 and does not unwind.
    m_start = std::fmod(m_start, 360.f);
    m_way = m_end - m_start;
    // Takes the shorter way round. From 350 to 10 the difference is -340, which becomes 20; the
    // node then ends at 370 degrees, the same direction as 10.
    if (m_way > 180)
        m_way -= 360;
    else if (m_way < -180)
        m_way += 360;
}

FadeTo* FadeTo::create(float duration, uint8_t opacity)
{
    return autoreleased(new FadeTo(duration, opacity));
}

void FadeTo::startWithTarget(Node* target)
{
    ActionInterval::startWithTarget(target);
    // A node without color support is left as it is, while the action still takes its time.
    m_colored = dynamic_cast<ColorProtocol*>(target);
    m_start = m_colored ? m_colored->getOpacity() : 0;
}

void FadeTo::update(float share)
{
    if (m_colored)
        m_colored->setOpacity(between(m_start, m_end, share));
}

FadeIn* FadeIn::create(float duration)
{
    return autoreleased(new FadeIn(duration));
}

void FadeIn::startWithTarget(Node* target)
{
    FadeTo::startWithTarget(target);
    // Set after the base has read the opacity: a fade in begins at 0 even on a node that is
    // already visible.
    m_start = 0;
}

ActionInterval* FadeIn::reverse() const
{
    return FadeOut::create(getDuration());
}

FadeOut* FadeOut::create(float duration)
{
    return autoreleased(new FadeOut(duration));
}

ActionInterval* FadeOut::reverse() const
{
    return FadeIn::create(getDuration());
}

TintTo* TintTo::create(float duration, const Color3B& color)
{
    return autoreleased(new TintTo(duration, color));
}

TintTo* TintTo::create(float duration, uint8_t red, uint8_t green, uint8_t blue)
{
    return create(duration, Color3B{red, green, blue});
}

void TintTo::startWithTarget(Node* target)
{
    ActionInterval::startWithTarget(target);
    m_colored = dynamic_cast<ColorProtocol*>(target);
    if (m_colored)
        m_start = m_colored->getColor();
}

// Each channel goes its own way from the start color and is limited to a byte.
void TintTo::update(float share)
{
    if (m_colored)
    {
        m_colored->setColor({between(m_start.r, m_end.r, share), between(m_start.g, m_end.g, share),
                             between(m_start.b, m_end.b, share)});
    }
}

Blink* Blink::create(float duration, int times)
{
    return autoreleased(new Blink(duration, times));
}

void Blink::startWithTarget(Node* target)
{
    ActionInterval::startWithTarget(target);
    m_wasVisible = target->isVisible();
}

// Every blink is hidden in its first half and shown in its second. With 2 blinks, share 0.2 gives
// phase 0.4, hidden, and share 0.3 gives 0.6, shown. The last update puts back the visibility
// found at the start, so a hidden node ends hidden.
void Blink::update(float share)
{
    const float phase = std::fmod(share * static_cast<float>(m_times), 1.f);
    getTarget()->setVisible(share == 1 ? m_wasVisible : phase >= 0.5f);
}

ActionInterval* Blink::reverse() const
{
    return create(getDuration(), m_times);
}

HighlightIn* HighlightIn::create(float duration)
{
    return autoreleased(new HighlightIn(duration));
}

// The highlight is switched at the start and not blended in by this method; nodes other than
// sprites are left alone.
void HighlightIn::startWithTarget(Node* target)
{
    ActionInterval::startWithTarget(target);
    if (auto* sprite = dynamic_cast<Sprite*>(target))
        sprite->setHighlighted(true);
}

ActionInterval* HighlightIn::reverse() const
{
    return HighlightOut::create(getDuration());
}

HighlightOut* HighlightOut::create(float duration)
{
    return autoreleased(new HighlightOut(duration));
}

void HighlightOut::startWithTarget(Node* target)
{
    ActionInterval::startWithTarget(target);
    if (auto* sprite = dynamic_cast<Sprite*>(target))
        sprite->setHighlighted(false);
}

ActionInterval* HighlightOut::reverse() const
{
    return HighlightIn::create(getDuration());
}
