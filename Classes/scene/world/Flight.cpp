/*
 * Works out how long a missile flies and on which curve, and builds the actions for it; callers
 * set start and end first.
 */
#include "scene/world/Flight.h"

#include "controller/ParticleController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"

#include <algorithm>
#include <cmath>

float Flight::secondsAt(float speed) const
{
    // From (0, 0) to (300, -400) at speed 200 the longer axis counts: 400 / 200 is 2 seconds. A
    // way of 20 would take 0.1 and is raised to 0.2.
    const float span = std::max(std::abs(std::trunc(start.x - end.x)), std::abs(std::trunc(start.y - end.y)));
    return std::max(span / speed, 0.2f);
}

float Flight::lobSecondsAt(float speed) const
{
    return std::min(secondsAt(speed), 1.2f);
}

Point Flight::bend(float height) const
{
    // A level throw rises by the full height and has no sideways bend; a vertical one gets no
    // height but bends 30 to the side.
    const float angle = (end - start).angle();
    return {30 * std::sin(angle), height * std::abs(std::cos(angle))};
}

FiniteTimeAction* Flight::lob(float seconds, float height) const
{
    const Point up = bend(height);
    return BezierTo::create(seconds, {start + Point(-up.x, up.y), end + up, end});
}

FiniteTimeAction* Flight::swell(Node* missile, float seconds, float scale)
{
    missile->setScale(0.8f * scale);
    return Sequence::create(ScaleTo::create(seconds / 4, scale),
                            ScaleTo::create(seconds * 3 / 4, scale, scale / 2));
}

bool Flight::isOver(const Node* missile)
{
    return !missile->getParent() || missile->numberOfRunningActions() == 0;
}

ParticleSystem* Flight::addFire(Node* parent, const std::string& stem, int number, int fireZ)
{
    ParticleSystem* fire = ParticleController::createParticle(stem + std::to_string(number));
    if (fire)
        parent->addChild(fire, fireZ);
    return fire;
}
