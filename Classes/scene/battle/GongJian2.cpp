/*
 * Flies one picture in an arc from one point to another and tells when it lands. The picture is a
 * child of the batch node handed to create, not of the skill node, so the two are taken away
 * separately. init starts the whole flight; when the jump ends, removeJian drops the picture, and
 * remove detaches the node and calls the handler given to setCallback.
 */
#include "scene/battle/GongJian2.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CCMathUtils.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/Sprite.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace
{
constexpr int speed = 400; // points a second along the longer side of its way
constexpr float shortestFlight = 0.2f;
constexpr float nearSize = 0.6f;
constexpr float flattened = 0.3f;
constexpr float hop = 25;

/** From one rotation to the other in flight, clockwise. */
struct Turn
{
    float start = 0;
    float end = 0;
    bool isMirrored = false;
};

// For a higher target the end is 90 - angle, so 30 gives 60, but an angle within 15 of zero gives
// no turn. Otherwise a steep way mirrors the picture, and the rest get fixed turns, one of them
// for targets to the lower left.
Turn turnOf(const Point& from, const Point& to)
{
    const Point back = from - to;
    const float angle = CCMathUtils::getAngle(from, to);
    const float steepness = std::abs(angle);
    if (back.y < 0)
        return {0, steepness < 15 ? 0 : 90 - angle};
    if (steepness > 85 && steepness < 105)
        return {0, -90 - angle, true};
    return back.x > 0 && back.y > 0 ? Turn{-150, -120} : Turn{70, 160};
}
} // namespace

void BaseSkill::setCallback(RefObject* target, Handler<> function)
{
    m_target.set(target);
    m_function = function;
}

void BaseSkill::battleCallback()
{
    m_function(m_target.get());
}

void BaseSkill::remove()
{
    removeFromParent();
    battleCallback();
}

GongJian2* GongJian2::create(Node* batchNode, const Point& from, const Point& to, int /*kind*/,
                             const std::string& image)
{
    auto* shot = new GongJian2;
    shot->autorelease();
    shot->m_batchNode = batchNode;
    shot->m_from = from;
    shot->m_to = to;
    shot->m_image = image;
    return shot->init() ? shot : nullptr;
}

bool GongJian2::init()
{
    const Point way = m_from - m_to;
    const int length = std::max(std::abs(static_cast<int>(way.x)), std::abs(static_cast<int>(way.y)));
    // A way of 800 by 300 takes 800 / 400 = 2 seconds; 40 points would take 0.1 and are raised to
    // 0.2.
    const float time = std::max(static_cast<float>(length) / speed, shortestFlight);
    const Turn turn = turnOf(m_from, m_to);
    const float rise = way.y < 0 ? 0.25f : 0.15f;

    m_jian = CCLoadSprite::createSprite(m_image);
    m_jian->setOpacity(0);
    m_batchNode->addChild(m_jian);
    m_jian->setPosition(m_from);
    m_jian->setFlipY(turn.isMirrored);
    m_jian->setRotation(turn.start);
    m_jian->setScale(nearSize * 0.8f);
    // These run side by side. The fades and the pause share the time as 1/18, 16/18 and 1/18, so
    // the picture has faded just as the jump ends.
    m_jian->runAction(
        Spawn::create(Sequence::create(ScaleTo::create(time * rise, nearSize),
                                       ScaleTo::create(time * (1 - rise), nearSize, flattened)),
                      RotateTo::create(time * 0.8f, turn.end),
                      Sequence::create(JumpTo::create(time, m_to, hop, 1),
                                       VoidCallback::create(this, &GongJian2::removeJian)),
                      Sequence::create(FadeIn::create(time / 18), DelayTime::create(time * 16 / 18),
                                       FadeOut::create(time / 18))));
    return true;
}

void GongJian2::removeJian()
{
    if (m_jian)
    {
        m_jian->stopAllActions();
        m_jian->removeFromParent();
        m_jian = nullptr;
    }
    remove();
}
