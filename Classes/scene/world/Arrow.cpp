/*
 * Sends a picture from one point to another, turned along its path. create hangs the sprite on the
 * parent and starts the frame updates, attack gives the sprite its actions, and update turns it
 * until the flight is over and then ends the updates.
 */
#include "scene/world/Arrow.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CCMathUtils.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/director/Scheduler.h"
#include "scene/world/Flight.h"
#include "scene/world/MarchFigures.h"

Arrow* Arrow::create(Node* parent, const std::string& pic)
{
    if (!parent)
        return nullptr;
    Arrow* arrow = autoreleased(new Arrow);
    arrow->m_sprite = CCLoadSprite::createSprite(pic);
    parent->addChild(arrow->m_sprite, INT_MAX);
    Scheduler::shared()->scheduleUpdate(arrow);
    return arrow;
}

float Arrow::attack(const Point& from, const Point& to, float /*seconds*/)
{
    // The time follows from the way at a speed of 900; the seconds passed in have no effect.
    const float time = Flight{from, to}.secondsAt(900);
    m_lastPosition = from;
    m_sprite->setPosition(from);
    m_sprite->setOpacity(0);
    // The three parts add up to the whole flight: of 1.8 seconds, 0.1 go to fading in, 1.5 to full
    // view and 0.2 to fading out.
    auto* fade = Sequence::create(FadeIn::create(time / 18), DelayTime::create(time * 15 / 18),
                                  FadeOut::create(time * 2 / 18));
    auto* flight = Spawn::create(Flight::swell(m_sprite, time, 0.5f), MoveTo::create(time, to), fade);
    // Not part of the returned time, which covers the flight alone.
    const float pause = MarchFigures::randomBelow(20) / 100; // spreads a volley
    m_sprite->runAction(Sequence::create(DelayTime::create(pause), flight, RemoveSelf::create()));
    return time;
}

void Arrow::update(float /*seconds*/)
{
    // The heading comes from the step since the last frame, so the position may be noted only
    // after the turn.
    m_sprite->setRotation(90 - CCMathUtils::getAngle(m_lastPosition, m_sprite->getPosition()));
    m_lastPosition = m_sprite->getPosition();
    if (Flight::isOver(m_sprite))
        Scheduler::shared()->unscheduleUpdate(this);
}
