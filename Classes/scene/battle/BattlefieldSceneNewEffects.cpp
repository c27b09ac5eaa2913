/*
 * Shows planes, missiles, bombs, dust and bullets as sprites whose actions do the timing: a
 * sequence shows and moves a sprite, calls the next step and often removes the sprite at the end.
 * A missile ends in showBomb, which is only a picture, while showNewBomb leads to bombHit and from
 * there to bombDamageArea, which kills zombies. Bursts and bullets lie in m_effectBatch; missiles
 * and dust hang on a node that planeNode makes when needed and that the strafing plane takes away.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "controller/SoundController.h"
#include "engine/action/Animation.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/Easings.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "scene/battle/BattlefieldSceneNew.h"
#include "scene/battle/GuideUnit.h"

#include <cmath>
#include <cstdlib>
#include <limits>

// What flies, burns and bursts in the scripted battle.

namespace
{
constexpr int airDepth = 9000; // above the fight, below the strafing plane

/** Frames by their numbers; what is missing is left out. */
Animation* animationOf(const std::string& frames, int count, float delay, bool endsAtGap = false)
{
    // Numbers run from 0 to count - 1. If of five frames only 0, 1 and 3 exist, the result has
    // three frames, or two with endsAtGap, which stops at the missing 2.
    Animation* animation = Animation::create();
    for (int i = 0; i < count; ++i)
    {
        if (SpriteFrame* frame =
                CCLoadSprite::getSF(CCCommonUtils::replaceString(frames, "%d", std::to_string(i))))
            animation->addSpriteFrame(frame);
        else if (endsAtGap)
            break;
    }
    animation->setDelayPerUnit(delay);
    return animation;
}

/** The first picture of an animation; an empty sprite when it has none. */
Sprite* firstOf(const Animation* animation)
{
    return Sprite::createWithSpriteFrame(
        animation->getFrames().empty() ? nullptr : animation->getFrames().front()->getSpriteFrame());
}
} // namespace

/** What flies below the planes. */
Node* BattlefieldSceneNew::planeNode()
{
    // showAirPlane takes the node out of the scene but leaves the pointer set, so the parent is
    // asked for as well. Otherwise new missiles would hang on a node that is no longer drawn.
    if (!m_planeNode || !m_planeNode->getParent())
    {
        m_planeNode = Node::create();
        addChild(m_planeNode, airDepth);
    }
    return m_planeNode;
}

void BattlefieldSceneNew::showAirPlane(const Point& from, const Point& to, float duration)
{
    // Missiles and dust still in the air go with their node. planeNode makes a new one for the
    // next.
    if (m_planeNode)
        m_planeNode->removeFromParent();
    SoundController::sharedSound()->playEffects("plane_move", true);
    SoundController::sharedSound()->playEffects("jiqiang_fire1", true);
    m_canClick = false;
    m_planeShown = true;

    Sprite* plane = CCLoadSprite::createSprite("Dragon_1.png");
    plane->setPosition(from);
    m_planeBatch->addChild(plane, 100000);
    plane->runAction(MoveTo::create(duration, to));
    Animation* flight = Animation::create();
    flight->addSpriteFrame(CCLoadSprite::loadResource("Dragon_1.png"));
    flight->addSpriteFrame(CCLoadSprite::loadResource("Dragon_2.png"));
    flight->setDelayPerUnit(0.083f);
    // It runs beside the flight and has to outlast it: two frames of 0.083 seconds, 1000 times,
    // are 166 seconds.
    plane->runAction(Repeat::create(Animate::create(flight), 1000));
    // Makes the plane 360 points wide whatever the picture's size: a width of 720 gives a scale of
    // 0.5.
    plane->setScale(static_cast<float>(480.0 / plane->getContentSize().width * 0.75));
}

void BattlefieldSceneNew::showAirPlane()
{
    Node* scout = Node::create();
    addChild(scout, 4000);
    Sprite* plane = CCLoadSprite::createSprite("zhencha_45.png");
    plane->setFlipX(true);
    scout->addChild(plane);
    const auto addPropeller = [](Node* parent)
    {
        Sprite* propeller = CCLoadSprite::createSprite("zhencha_propeller.png");
        parent->addChild(propeller);
        return propeller;
    };
    // The propeller turns inside a transparent holder that is squeezed to half its height, so its
    // circle is seen as a flat ellipse. If one sprite were both squeezed and turned, the ellipse
    // itself would turn. The holder's anchor is its lower left corner because the child sits at
    // that corner, and so exactly at the holder's position.
    Sprite* holder = addPropeller(scout);
    holder->setScaleY(0.5f);
    holder->setOpacity(0);
    holder->setAnchorPoint({0, 0});
    holder->setPosition(15, 40);
    addPropeller(holder)->runAction(
        RepeatForever::create(Sequence::create(RotateTo::create(0.1f, 720), RotateTo::create(0.2f, -720))));
    scout->setPosition(910, 1960);
    // Plane and propeller are children of the scout and leave with it.
    scout->runAction(Sequence::create(MoveTo::create(5, {2210, 860}), RemoveSelf::create()));
}

void BattlefieldSceneNew::showMissile(const Point& from, const Point& to, float duration,
                                      const std::string& picture)
{
    Node* sky = planeNode();
    Sprite* missile = CCLoadSprite::createSprite(picture + ".png");
    missile->setPosition(from);
    missile->setScale(0.1f);
    sky->addChild(missile);
    // showBomb must come before RemoveSelf, as it asks the missile for its parent and position.
    missile->runAction(Sequence::create(MoveTo::create(duration, to),
                                        ObjectCallback::create(this, &BattlefieldSceneNew::showBomb, missile),
                                        RemoveSelf::create()));
    // The smoke is not a child of the sky node, so the node's position is added by hand. The two
    // offsets differ, so the smoke's way is the missile's plus (150, 320).
    const Point start = sky->getPosition() + from + Point(50, -120);
    const Point end = sky->getPosition() + to + Point(200, 200);
    for (const char* smoke : {"daodan01_1", "daodan01_2", "daodan01_3"})
        addParticleToBatch(smoke, start, 1, end - start, duration);
}

void BattlefieldSceneNew::showBomb(RefObject* missile)
{
    const auto* sprite = static_cast<Node*>(missile);
    // The missile's position counts in the space of its parent, while the burst goes into the
    // effect batch, hence the way through world coordinates.
    const Point place =
        m_effectBatch->convertToNodeSpace(sprite->getParent()->convertToWorldSpace(sprite->getPosition()));
    Animation* burst = animationOf("fristbattle_bomb_%d.png", 5, 0.12f);
    Sprite* bomb = firstOf(burst);
    bomb->setPosition(place);
    bomb->setVisible(false);
    bomb->setScale(1.4f);
    m_effectBatch->addChild(bomb);
    bomb->runAction(
        Sequence::create(Show::create(), Animate::create(burst), Hide::create(), RemoveSelf::create()));
    for (const char* debris : {"shiti_1", "shiti_2", "shiti_3"})
        addParticleToBatch(debris, place, 2);
}

void BattlefieldSceneNew::showChenTuAnimation(const std::string& picture, const Point& from, const Point& to,
                                              float moveTime, float appearDelay)
{
    Sprite* dust = CCLoadSprite::createSprite(picture + ".png");
    dust->setVisible(false);
    planeNode()->addChild(dust);
    // A round lasts moveTime + appearDelay, and the dust is hidden while it waits. The loop has no
    // end of its own; it stops when the strafing plane removes the node it hangs on.
    dust->runAction(RepeatForever::create(Sequence::create(Place::create(from), Show::create(),
                                                           MoveTo::create(moveTime, to), Hide::create(),
                                                           DelayTime::create(appearDelay))));
}

void BattlefieldSceneNew::showBulletsFromLine(int count, const Point& leftBottom, const Point& rightUp,
                                              const std::string& delayRange, int repeat, float scaleX)
{
    const int dx = static_cast<int>(rightUp.x - leftBottom.x);
    const int dy = static_cast<int>(rightUp.y - leftBottom.y);
    const Point delays = CCCommonUtils::getPointByString(delayRange, ",");
    for (int i = 0; i < count; ++i)
    {
        Sprite* bullet = CCLoadSprite::createSprite("firstbattle_zidan_0.png");
        bullet->setScaleX(scaleX);
        bullet->setRotation(30);
        // dx * i / count is a division of whole numbers: 100 points and 3 bullets give 0, 33 and
        // 66. The first bullet is at leftBottom, and none reaches rightUp.
        bullet->setPosition(std::trunc(leftBottom.x + static_cast<float>(dx * i / count)),
                            std::trunc(leftBottom.y + static_cast<float>(dy * i / count)));
        m_effectBatch->addChild(bullet, -1);
        Animation* flight = Animation::create();
        for (const char* frame :
             {"firstbattle_zidan_0.png", "firstbattle_zidan_1.png", "firstbattle_zidan_2.png"})
            flight->addSpriteFrame(CCLoadSprite::loadResource(frame));
        // The range is the least and the most seconds for a frame: "0.05,0.15" with a share of 0.5
        // gives 0.1. As each bullet draws its own, they don't flicker in step.
        flight->setDelayPerUnit(delays.x + (delays.y - delays.x) * BattleScript::randomShare());
        // A negative repeat becomes 0 here, since as an unsigned number it would turn into a huge
        // one.
        bullet->runAction(
            Repeat::create(Animate::create(flight), static_cast<unsigned>(std::max(repeat, 0))));
    }
}

void BattlefieldSceneNew::showAnimation(const std::string& places, float scale, const std::string& frames,
                                        int count)
{
    for (const std::string& place : CCCommonUtils::splitString(places, "|"))
    {
        Animation* animation = animationOf(frames, count, 0.1f);
        // The frames are the same for all places, so if there are none here, the other places need
        // no try.
        if (animation->getFrames().empty())
            return;
        animation->setLoops(std::numeric_limits<int>::max());
        Sprite* sprite = firstOf(animation);
        sprite->setPosition(splitSrtingToPoint(place, ","));
        sprite->setScale(scale);
        m_effectBatch->addChild(sprite);
        sprite->runAction(Animate::create(animation));
    }
}

// The falling bomb

void BattlefieldSceneNew::showNewBomb(const Point& target)
{
    Sprite* smoke = CCLoadSprite::createSprite("yanwu.png");
    smoke->setAnchorPoint({0.58f, 0});
    smoke->setPosition(target + Point(-200, 200));
    smoke->setOpacity(0);
    smoke->setRotation(-45);
    smoke->setScale(2);
    m_effectBatch->addChild(smoke, 2);
    // The pulsing runs beside the fall below and goes on after the hit, until bombHit removes the
    // smoke.
    smoke->runAction(RepeatForever::create(
        Sequence::create(ScaleTo::create(0.15f, 2.2f, 2), ScaleTo::create(0.15f, 2, 2))));
    // The smoke comes from the upper left and reaches the target 0.3 seconds after the start: 0.1
    // to fade in and 0.2 to fall.
    smoke->runAction(Sequence::create(FadeIn::create(0.1f),
                                      EaseOut::create(MoveTo::create(0.2f, target), 0.5f),
                                      NodeCallback::create(this, &BattlefieldSceneNew::bombHit)));
}

void BattlefieldSceneNew::bombHit(Node* smoke)
{
    // No conversion as in showBomb: smoke and burst both lie in the effect batch.
    const Point place = smoke->getPosition();
    Sprite* bomb = CCLoadSprite::createSprite("fristbattle_bomb_0.png");
    bomb->setPosition(place);
    bomb->setScale(3);
    m_effectBatch->addChild(bomb);
    bomb->runAction(Sequence::create(Animate::create(animationOf("miss2_att%d.png", 12, 0.05f, true)),
                                     RemoveSelf::create()));
    for (const char* debris : {"shiti_1", "shiti_2", "shiti_3"})
        addParticleToBatch(debris, place, 2);
    smoke->runAction(Sequence::create(FadeOut::create(0.2f), RemoveSelf::create()));
    SoundController::sharedSound()->playEffects("tank_fire" + std::to_string(lrand48() % 3 + 1));
    screenShake();
    // The area has the hit at its middle: (2000, 1000) kills from 1800 to 2200 across and from 850
    // to 1150 up.
    bombDamageArea({place.x - 200, place.y - 150, 400, 300});
}

void BattlefieldSceneNew::bombDamageArea(const Rect& area)
{
    for (GuideUnit* zombie : m_zombies)
    {
        // The dead are passed over, so that a second bomb doesn't make them die again. The area
        // has to be in the coordinates of getSprPosition.
        if (!zombie->isDead() && area.containsPoint(zombie->getSprPosition()))
            zombie->zombieDead();
    }
}
