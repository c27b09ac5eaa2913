/*
 * Draws one figure of a march as a sprite on the march's node and plays it while it moves, attacks
 * or dies. resetAnimate stops the sprite's actions, puts it back at m_position and plays the
 * frames for a direction and state, so attack and dead store the present place there first.
 * resetSpreadDir swaps the frames alone and lets a run go on. spreadTo chains run, turn, small
 * step and attack as actions of the sprite, while shots, death and the wait to be shown are timers
 * of the scheduler. soldierDelete ends both kinds.
 */
#include "scene/world/WorldSoldier.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCMathUtils.h"
#include "Ext/GUI/ShaderUtils.h"
#include "Ext/GUI/TouchInside.h"
#include "engine/action/Animation.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/ReadReal.h"
#include "engine/director/Scheduler.h"
#include "engine/draw/Texture.h"
#include "model/GlobalData.h"
#include "model/OtherAloneConfig.h"
#include "scene/cropscene/ShownCity.h"
#include "scene/world/Arrow.h"
#include "scene/world/MotionStreak.h"
#include "scene/world/RockAni.h"
#include "scene/world/WorldMapView.h"
#include "scene/world/WorldMarch.h"

#include <algorithm>

using namespace MarchFigures;

// Marks the frame animation, so that resetSpreadDir can replace it and leave a MoveTo on the same
// sprite running.
static constexpr int animationTag = 1;
// In points per second: a run of 250 points takes 2.5 seconds.
static constexpr float runningSpeed = 100;

/** Where a missile leaves the picture of one direction, as a share of its size. */
struct WorldSoldier::Muzzle
{
    // Compared with the key of a Facing. Mirrored directions have no rows of their own;
    // getOffPoint turns the offset round for them.
    std::string_view direction;
    Point anchor;
};

// The actions and timers start in init, after the constructor has filled the fields that they
// read.
WorldSoldier* WorldSoldier::create(Node* marchNode, int kind, float angle, const Point& position,
                                   const MarchRef& march)
{
    WorldSoldier* soldier = autoreleased(new WorldSoldier(marchNode, kind, angle, position, march));
    soldier->init();
    return soldier;
}

WorldSoldier::WorldSoldier(Node* marchNode, int kind, float angle, const Point& position,
                           const MarchRef& march)
    : m_parentNode(marchNode), m_type(kind), m_direction(angle), m_info(march), m_position(position)
{
}

// The sprite starts hidden with a stand-by picture, which walk() replaces at once. Its tag is the
// kind of soldier, by which setBuffEff finds comrades among the children of the march's node.
// walk() has to come before setBuffEff, which looks at the texture of the frame shown.
void WorldSoldier::init()
{
    m_sprite = CCLoadSprite::createSprite("g0000_N_move_1.png");
    m_sprite->setVisible(false);
    m_parentNode->addChild(m_sprite, 1, m_type);
    walk();
    setBuffEff();
    Scheduler::shared()->scheduleUpdate(this, 0, false, Scheduler::weak);
}

// Gives the soldiers of a golden march, except the commander, a colour matrix shader. The first of
// a kind builds the program and later ones take it over from a sibling with the same tag. Without
// a matrix the sprite keeps its usual colours.
void WorldSoldier::setBuffEff()
{
    if (m_type == commander || !m_info->buffEffect.isEffGolded())
        return;
    // Comrades share one program: each is compiled, and each breaks the batch.
    for (Node* comrade : m_parentNode->getChildren())
        if (comrade->getTag() == m_type && comrade->getShaderProgram())
            return m_sprite->setShaderProgram(comrade->getShaderProgram());
    const auto matrix = OtherAloneConfig::getGoldSoldierColorMatrix();
    if (!matrix)
        return;
    // A picture with its alpha in a second texture needs another variant of the program, so the
    // sprite must already show a real frame here.
    const bool hasAlphaApart = m_sprite->getTexture() && m_sprite->getTexture()->getAlphaTexture();
    ShaderUtils::applyShaderProgram(m_sprite,
                                    ShaderUtils::getColorMatrixShaderGLProgram(matrix.get(), hasAlphaApart));
}

// Both steps are needed: the scheduler holds the shots, a pending death and update(), while the
// sprite's actions hold callbacks such as attack(), which would start new timers.
void WorldSoldier::soldierDelete()
{
    Scheduler::shared()->unscheduleAll(this);
    m_sprite->stopAllActions();
}

// Tries in each frame to show the sprite, and drops its own timer once that has worked. While the
// sprite has no parent or no map is shown it just waits for the next frame.
void WorldSoldier::update(float /*seconds*/)
{
    if (!m_sprite->getParent() || !shownMap())
        return;
    const MarchInfo& march = *m_info;
    showOnceOnTheWay(m_sprite, march, march.serverId);
    if (m_sprite->isVisible())
        Scheduler::shared()->unscheduleUpdate(this);
}

// Pictures

std::string WorldSoldier::getFormatFileName() const
{
    return CCCommonUtils::getPropById(WorldPhalanx::getConfigId(m_type, *m_info), "prefixName");
}

int WorldSoldier::getFrameCntByState(State state) const
{
    // Attacking takes six pictures and dying five for all kinds; the kind matters for moving
    // alone. A count above the number of pictures on hand would ask for frames that don't exist.
    if (state != State::moving)
        return state == State::attacking ? 6 : 5;
    if (isOneOf<int>(m_type, {cavalry, commander, dragon}))
        return 8;
    return isOneOf<int>(m_type, {catapults, ghosts}) ? 4 : 6;
}

Point WorldSoldier::getAnchorPoint(const Facing& facing) const
{
    const std::string text =
        CCCommonUtils::getPropById(WorldPhalanx::getConfigId(m_type, *m_info), facing.key);
    // Stays at its default when the table gives no numbers, and isn't mirrored then. Flipping the
    // picture doesn't move its anchor, so x is turned round here: 0.3 becomes 0.7.
    Point anchor;
    if (readReals(text, {&anchor.x, &anchor.y}) > 0 && facing.isMirrored)
        anchor.x = 1 - anchor.x;
    return anchor;
}

// Prepares the sprite and returns the animation without running it, so that the caller can put it
// in a sequence first. It also renews m_anchor, which resetAnimate applies afterwards.
FiniteTimeAction* WorldSoldier::getAnimate(float angle, State state)
{
    const Facing facing = facingOf(angle);
    const int count = getFrameCntByState(state);
    // They don't walk in step.
    const int phase = GlobalData::shared()->random.nextInt(0, count);
    const auto frames =
        numberedFrames(getFormatFileName() + facing.key + "_" + wordFor(state) + "_", count, phase);
    m_anchor = getAnchorPoint(facing);
    m_sprite->setDisplayFrame(CCLoadSprite::loadResource(frames.front()));
    m_sprite->setFlipX(facing.isMirrored);
    if (m_zOrder > 0)
        m_sprite->setZOrder(m_zOrder);
    Animate* animation = animateFrames(frames, state);
    animation->setTag(animationTag);
    return animation;
}

// Ends runs and fades as well as the frames, so the sprite jumps to m_position. Callers that want
// it to stay where it is must store its place there beforehand.
void WorldSoldier::resetAnimate(float angle, State state)
{
    m_sprite->stopAllActions();
    if (m_sprite->isVisible())
        m_sprite->setOpacity(255);
    FiniteTimeAction* animation = getAnimate(angle, state);
    // This asks the member and not the parameter, so dead() sets m_state before it calls. The fade
    // then begins when the dying frames have run through.
    if (m_state == State::dying)
        animation = Sequence::create(animation, VoidCallback::create(this, &WorldSoldier::playDeadAniBack));
    m_sprite->runAction(animation);
    m_sprite->setPosition(m_position);
    m_sprite->setAnchorPoint(m_anchor);
}

// The direction is kept, so the attack that follows a turn faces the same way.
void WorldSoldier::resetSpreadDir(float angle)
{
    m_sprite->stopActionByTag(animationTag);
    m_direction = normalized(angle);
    m_sprite->runAction(getAnimate(m_direction, m_state));
}

Facing WorldSoldier::getDirStrAndFlip()
{
    m_direction = normalized(m_direction);
    return facingOf(m_direction);
}

void WorldSoldier::walk()
{
    resetAnimate(m_direction, m_state);
}

// The battle

void WorldSoldier::spreadTo()
{
    const Point place = getSoldierPt();
    resetSpreadDir(CCMathUtils::getAngle(m_spreadPoint, place));
    // A soldier without a place in the fight runs and fades at the same time, and its chain ends
    // there without an attack.
    if (!m_attackIfShow)
    {
        m_sprite->runAction(Spawn::create(MoveTo::create(1.2f, m_spreadPoint), FadeOut::create(1.2f)));
        return;
    }
    // The commander arrives after one second from any distance; others take longer the farther
    // they run.
    const float seconds = m_type == commander ? 1 : place.distance(m_spreadPoint) / runningSpeed;
    // The order matters: mvCallBack turns the soldier before the small step, and attack() comes
    // last because it stops all actions of the sprite, this sequence among them.
    m_sprite->runAction(Sequence::create(MoveTo::create(seconds, m_spreadPoint),
                                         VoidCallback::create(this, &WorldSoldier::mvCallBack),
                                         MoveTo::create(0.32f, getSecondSpreadPt(m_spreadPoint)),
                                         VoidCallback::create(this, &WorldSoldier::attack)));
}

/** A small step towards the enemy turns the soldier to face it. */
Point WorldSoldier::getSecondSpreadPt(const Point& first) const
{
    // The step has a fixed length, whatever the distance. From (0, 0) with the enemy at (30, 40)
    // the direction is (0.6, 0.8), so the vanguard steps to (3.6, 4.8) and others to (1.8, 2.4).
    return first + (m_targetPoint - first).normalized() * (m_type == vanguard ? 6.f : 3.f);
}

// Runs when the soldier has reached its spread point, and aims at the end of the step that comes
// next.
void WorldSoldier::mvCallBack()
{
    resetSpreadDir(CCMathUtils::getAngle(getSecondSpreadPt(m_spreadPoint), getSoldierPt()));
}

// Takes the place reached as the new m_position, or resetAnimate would throw the soldier back to
// where it last began. Archers open with two volleys and then repeat one every 0.33 seconds.
// Catapults wait 0.4 seconds for their first rock, and a commander throws fire only with the
// matching school effect. Other kinds just play the animation.
void WorldSoldier::attack()
{
    m_sprite->setOpacity(255);
    m_state = State::attacking;
    m_position = getSoldierPt();
    resetAnimate(m_direction, m_state);
    if (m_type == archers)
    {
        playAttackAnimation();
        playAttackAnimation();
        every(0.33f, &WorldSoldier::playAttackAnimation);
    }
    else if (m_type == catapults)
        every(0.5f, &WorldSoldier::playRockAttackAnimation, 0.4f);
    else if (m_type == commander && m_info->schoolEffect == WorldMarch::fireBallEffect)
    {
        throwFireBall();
        every(1.2f, &WorldSoldier::throwFireBall);
    }
}

// The handler repeats until the soldier's timers are cleared, so a second call of attack() without
// that would have to reckon with the timers of the first.
void WorldSoldier::every(float interval, TimerHandler handler, float delay)
{
    Scheduler::shared()->schedule(handler, this, interval, Scheduler::forever, delay, false, Scheduler::weak);
}

// Turns a share of the picture into an offset from its middle. In a picture of 100 by 100, (0.2,
// 0.76) gives (-30, 26), and (30, 26) when mirrored.
Point WorldSoldier::getOffPoint(const Point& anchor, bool isMirrored) const
{
    const Size& size = m_sprite->getContentSize();
    const Point offset((anchor.x - 0.5f) * size.width, (anchor.y - 0.5f) * size.height);
    return {isMirrored ? -offset.x : offset.x, offset.y};
}

// The table needs a row for each key that facingOf can return, as the row found is used directly.
Point WorldSoldier::getLaunchPoint(const Muzzle (&muzzles)[5])
{
    const Facing facing = getDirStrAndFlip();
    const Muzzle* muzzle = std::ranges::find(muzzles, facing.key, &Muzzle::direction);
    return getSoldierPt() + getOffPoint(muzzle->anchor, facing.isMirrored);
}

void WorldSoldier::playAttackAnimation(float /*seconds*/)
{
    // Each volley is two arrows with scattered ends, the first of which can land higher. The ends
    // don't depend on m_targetPoint: draws of 30 and 50 give (10, 40) for the first arrow.
    for (const Point& target : {Point(40 - randomBelow(80), 90 - randomBelow(110)),
                                Point(40 - randomBelow(80), 60 - randomBelow(80))})
        Arrow::create(m_parentNode, arrowPicture)->attack(getSoldierPt(), target, 1);
}

void WorldSoldier::playRockAttackAnimation(float /*seconds*/)
{
    static constexpr Muzzle buckets[] = {{"W", {0.52f, 0.67f}},
                                         {"N", {0.52f, 0.67f}},
                                         {"S", {0.51f, 0.67f}},
                                         {"SW", {0.51f, 0.67f}},
                                         {"NW", {0.53f, 0.67f}}};
    const int hitKind = GlobalData::shared()->random.nextInt(2, 4);
    RockAni::create(m_parentNode)
        ->attack(getLaunchPoint(buckets), {}, 3.1f, WorldMarch::getStartIndex(*m_info), hitKind, false);
}

void WorldSoldier::throwFireBall(float /*seconds*/)
{
    static constexpr Muzzle hands[] = {{"W", {0.2f, 0.76f}},
                                       {"N", {0.55f, 0.9f}},
                                       {"S", {0.46f, 0.58f}},
                                       {"SW", {0.25f, 0.7f}},
                                       {"NW", {0.3f, 0.83f}}};
    Point start = getLaunchPoint(hands);
    // The scatter adds up, since each ball starts from the place of the one before. Draws of 30
    // and 5 shift the start by (10, -15), and the next ball is shifted from there.
    for (const float pause : {0.f, 0.12f, 0.24f})
    {
        start += Point(randomBelow(40) - 20, randomBelow(40) - 20);
        MotionStreak::create(m_parentNode, start, {})->attack(pause);
    }
}

// The timer would repeat, but dead() clears it on its first run, so the soldier dies once.
void WorldSoldier::playDeadAni(float delay)
{
    every(delay, &WorldSoldier::dead);
}

// Clearing the timers first stops the shots and the timer that called this. The state must change
// before resetAnimate, which adds the final fade for a dying soldier.
void WorldSoldier::dead(float /*seconds*/)
{
    Scheduler::shared()->unscheduleAll(this);
    m_state = State::dying;
    m_position = getSoldierPt(); // also in the middle of its run
    resetAnimate(m_direction, m_state);
}

void WorldSoldier::playDeadAniBack()
{
    fadeAway(m_sprite, 2);
}

// Touches

bool WorldSoldier::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isTouchInside(m_sprite, touch);
}

// The finger must also be lifted on the figure, so sliding off it cancels the tap. Without a map
// view nothing happens.
void WorldSoldier::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (WorldMapView* view = WorldMapView::instance(); view && isTouchInside(m_sprite, touch))
        view->showTroopInfo(m_info->uuid);
}
