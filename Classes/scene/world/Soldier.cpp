/*
 * Draws one figure of a marching army and carries it through walking, attacking and dying. The
 * figure is a sprite placed in the given parent; m_state picks its strip of frames, and
 * resetAnimate restarts that strip at m_position. spreadTo follows a path through walkOn, whose
 * last step calls attack, while playDeadAni leads through dead to playDeadAniBack. Each tick,
 * update keeps the king's marks and the mud at the figure's feet. The scheduler and the touch
 * dispatcher both know the object, so its owner must call soldierDelete when done with it.
 */
#include "scene/world/Soldier.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CCMathUtils.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/NumberedName.h"
#include "controller/ParticleController.h"
#include "controller/WorldController.h"
#include "engine/action/Animation.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/director/Director.h"
#include "engine/director/Scheduler.h"
#include "engine/input/TouchDispatcher.h"
#include "model/OfficeInfo.h"
#include "scene/cropscene/ShownCity.h"
#include "scene/world/Arrow.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/MarchArmy.h"
#include "scene/world/RockAni.h"
#include "scene/world/WorldMapView.h"

#include <algorithm>

using namespace MarchFigures;

namespace
{
constexpr const char* waterTerrain = "108619";

struct Look
{
    int kind;
    const char* stem; // the commander's takes the drill ground's effect
    int frames[3];    // by state
    float scale;
};

constexpr Look looks[] = {{infantry, "a010_0", {8, 6, 5}, 0.6f}, {cavalry, "a020_0", {6, 6, 6}, 0.6f},
                          {archers, "a060_0", {8, 6, 5}, 0.6f},  {catapults, "zhanche_0", {4, 6, 5}, 0.6f},
                          {commander, "g000%d", {8, 6, 8}, 1},   {vanguard, "a030_1", {8, 6, 5}, 1},
                          {ghosts, "mache_0", {4, 6, 5}, 1}};

const Look& lookOf(int kind)
{
    // A kind without an entry of its own is drawn as infantry, the first in the table.
    const Look* look = std::ranges::find(looks, kind, &Look::kind);
    return look == std::end(looks) ? looks[0] : *look;
}
} // namespace

// The fields are filled before init, which already reads the parent, the kind and the march.
Soldier* Soldier::create(Node* parent, int kind, float direction, const Point& position,
                         const MarchRef& march, int row, int column)
{
    Soldier* soldier = autoreleased(new Soldier(march));
    soldier->m_parent = parent;
    soldier->m_type = kind;
    soldier->m_direction = direction;
    soldier->m_position = position;
    soldier->m_row = row;
    soldier->m_column = column;
    soldier->init();
    return soldier;
}

void Soldier::init()
{
    // The sprites become children of the parent, not of the soldier, and stay hidden until update
    // finds that the figure may be shown.
    const auto addHidden = [this](const char* picture, int z)
    {
        Sprite* sprite = CCLoadSprite::createSprite(picture);
        sprite->setVisible(false);
        m_parent->addChild(sprite, z);
        return sprite;
    };
    if (OfficeInfo::isKing(m_info->officer))
    {
        m_kingBelow = addHidden("KingsArmy_1.png", 0);
        m_kingAbove = addHidden("KingsArmy_2.png", 2);
        m_kingAbove->setAnchorPoint({0.5f, 0});
    }
    m_sprite = addHidden("a030_0_S_attack_0.png", 1);
    m_sprite->setScale(lookOf(m_type).scale);
    m_sprite->setTag(m_type);
    if (m_type == commander)
        schedule(&Soldier::keepScreenSize, 0.01f);
    walk();
    Scheduler::shared()->scheduleUpdate(this, 0, false, Scheduler::weak);
    TouchDispatcher::shared()->addTargetedDelegate(this, WorldMapView::touchPriority, true);
}

// Leaves the sprites in the parent. The dispatcher is told last, because its hold may be the only
// thing keeping this object alive.
void Soldier::soldierDelete()
{
    Scheduler::shared()->unscheduleAll(this);
    m_sprite->stopAllActions();
    removeParticles();
    TouchDispatcher::shared()->removeDelegate(this);
}

void Soldier::schedule(TimerHandler handler, float interval, unsigned repeat, float delay)
{
    Scheduler::shared()->schedule(handler, this, interval, repeat, delay, false, Scheduler::weak);
}

void Soldier::keepScreenSize(float /*seconds*/)
{
    for (const Node* above = m_sprite->getParent(); above; above = above->getParent())
        m_sprite->setScale(m_sprite->getScale() / above->getScale());
}

// The gaps of 1000 keep the figure between the king's marks: z = 5 gives 5, 1005 and 2005. For a
// commander getAnimate sets 10000 whenever an animation begins, so a value given here lasts only
// until then.
void Soldier::setZorder(int z)
{
    m_sprite->setZOrder(z + 1000);
    if (!m_kingBelow)
        return;
    m_kingBelow->setZOrder(z);
    m_kingAbove->setZOrder(z + 2000);
}

void Soldier::placeKingMarks()
{
    if (!m_kingBelow)
        return;
    m_kingBelow->setPosition(getPos() - Point(0, 5));
    m_kingAbove->setPosition(getPos() - Point(0, 15));
    for (Sprite* mark : {m_kingBelow, m_kingAbove})
    {
        mark->setVisible(true);
        // The bounding box counts the figure's own scale, so a mark is always 0.3 of the width
        // seen: a figure 100 wide and a mark 200 wide give 0.15.
        mark->setScale(0.3f * m_sprite->boundingBox().size.width / mark->getContentSize().width);
    }
}

void Soldier::update(float /*seconds*/)
{
    if (!m_sprite->getParent() || !shownMap())
        return;
    // While the figure is hidden nothing else happens, so neither marks nor mud can appear ahead
    // of it.
    if (!m_sprite->isVisible())
        return showOnceOnTheWay(m_sprite, *m_info, -1);
    placeKingMarks();
    if (m_state == State::attacking)
        removeParticles();
    else if (m_sprite->getOpacity() > 50)
        addParitcle();
}

// Pictures

FiniteTimeAction* Soldier::getAnimate(float direction)
{
    // Besides choosing the frames, this turns the sprite, so it has to be called at the moment the
    // action is started.
    const Look& look = lookOf(m_type);
    const Facing facing = facingOf(direction);
    const std::string stem = numberedName(look.stem, m_info->schoolEffect);
    // A frame is named by stem, facing, state and number, as in a030_0_S_attack_0. Each count in
    // the table must match the pictures that exist for that state.
    auto frames = numberedFrames(stem + "_" + facing.key + "_" + wordFor(m_state) + "_",
                                 look.frames[static_cast<int>(m_state)]);
    // A catapult takes its time to be wound up.
    if (m_type == catapults && m_state == State::attacking)
        frames.resize(frames.size() + 14, std::string(frames.back()));
    m_sprite->setFlipX(facing.isMirrored);
    if (m_type == commander)
        m_sprite->setZOrder(10000);
    return animateFrames(frames, m_state, m_type == commander && m_state != State::dying ? 0.16f : 0.1f);
}

// Stopping all actions also cancels a walk in progress, including the callback that would start
// its next leg. The sprite then jumps to m_position, so callers that want it to stay where it is
// must store getPos() there first.
void Soldier::resetAnimate()
{
    m_sprite->stopAllActions();
    if (m_sprite->isVisible())
        m_sprite->setOpacity(255);
    FiniteTimeAction* animation = getAnimate(m_direction);
    if (m_state == State::dying)
        animation = Sequence::create(animation, VoidCallback::create(this, &Soldier::playDeadAniBack));
    m_sprite->runAction(animation);
    m_sprite->setPosition(m_position);
}

void Soldier::walk()
{
    m_state = State::moving;
    resetAnimate();
}

void Soldier::setDirection(float direction)
{
    m_direction = direction;
    resetAnimate();
}

void Soldier::setPos(const Point& position)
{
    m_position = position;
    resetAnimate();
}

// The battle

void Soldier::spreadTo(std::deque<Point> path)
{
    m_path = std::move(path);
    walkOn();
}

// Each leg ends with a callback to this method, until the path is empty and the attack begins. An
// empty path given to spreadTo therefore attacks at once.
void Soldier::walkOn()
{
    if (m_state == State::dying)
        return m_path.clear();
    if (m_path.empty())
        return attack();
    const Point goal = m_path.front();
    m_path.pop_front();
    // The pace is 60 points a second, but no leg takes over 6 seconds: 300 points take 5, and 600
    // take 6 instead of 10. Archers fill up a short last leg to 0.6 seconds, so 12 points mean 0.2
    // of walking and 0.4 of waiting.
    const float distance = getPos().distance(goal);
    const float seconds = distance > 0 ? std::min(distance / 60, 6.f) : 0.1f;
    const float wait = m_type == archers && m_path.empty() ? std::max(0.6f - seconds, 0.f) : 0;
    // The figure faces its goal during the leg only. m_direction is left alone, so attack turns it
    // back to the direction of the march.
    m_sprite->stopAllActions();
    m_sprite->runAction(getAnimate(CCMathUtils::getAngle(goal, getPos())));
    m_sprite->runAction(Sequence::create(MoveTo::create(seconds, goal), DelayTime::create(wait),
                                         VoidCallback::create(this, &Soldier::walkOn)));
}

void Soldier::attack()
{
    m_sprite->setOpacity(255);
    // Without this resetAnimate would throw the figure back to where its last animation began.
    m_position = getPos();
    m_state = State::attacking;
    resetAnimate();
    if (m_type == archers)
    {
        // Two calls of two arrows each open the fight with four arrows, before the timer brings
        // more.
        playAttackAnimation();
        playAttackAnimation();
        schedule(&Soldier::playAttackAnimation, 1.3f, 5);
    }
    else if (m_type == catapults)
        schedule(&Soldier::playRockAttackAnimation, 2.6f, 3, 0.4f);
}

Point Soldier::getAim() const
{
    using enum WorldCityType;
    // The result is relative to the crossing point at factor -1, so that it can be used beside
    // getPos(). A city or trebuchet is aimed at in the middle of its four tiles; for the throne
    // the point is replaced altogether.
    const MarchInfo& march = *m_info;
    Point target = viewPointOf(MarchArmy::getStartIndex(march));
    if (isOneOf(march.targetType, {city, trebuchet}))
        target += toMiddleOfFour;
    else if (march.targetType == throne)
        target = WorldController::getCrossPointAtCity(march, 1.1f);
    return target - WorldController::getCrossPointAtCity(march, -1);
}

// Each arrow misses by its own random amount. Across, a draw of 0 lands it 40 to the right and a
// draw of 79 lands it 39 to the left.
void Soldier::playAttackAnimation(float /*seconds*/)
{
    for (const Point& miss : {Point(40 - randomBelow(80), 90 - randomBelow(110)),
                              Point(40 - randomBelow(80), 60 - randomBelow(80))})
        Arrow::create(m_parent, arrowPicture)->attack(getPos(), getAim() + miss, 1);
}

void Soldier::playRockAttackAnimation(float /*seconds*/)
{
    const Point miss(40 - randomBelow(80), 50 - randomBelow(70));
    RockAni::create(m_parent)->attack(getPos(), getAim() + miss, 3.1f, MarchArmy::getStartIndex(*m_info),
                                      m_column + 1, false);
}

void Soldier::playDeadAni(float pause)
{
    schedule(&Soldier::dead, pause);
}

void Soldier::dead(float /*seconds*/)
{
    // This ends the shots, update and the very timer that called this method. As update will not
    // run again, the particles must be removed here.
    Scheduler::shared()->unscheduleAll(this);
    removeParticles();
    m_state = State::dying;
    m_position = getPos();
    resetAnimate();
}

void Soldier::playDeadAniBack()
{
    // Runs after the last dying frame. The figure fades, while the king's marks go at once.
    fadeAway(m_sprite, 2.2f);
    if (!m_kingBelow)
        return;
    m_kingBelow->removeFromParent();
    m_kingAbove->removeFromParent();
}

// Mud

unsigned Soldier::getParticleTag() const
{
    // March 12, type 3, row 2 and column 5 give 12325. Row and column must stay below 10, or two
    // figures would share a tag and remove each other's particles.
    return static_cast<unsigned>(m_info->marchTag) * 1000 + m_type * 100 + m_row * 10 + m_column;
}

std::string Soldier::getLandType() const
{
    WorldController* world = WorldController::getInstance();
    // The figure's position is relative to its parent, so the two are added to get a point of the
    // map. A tile that is not known counts as dry land.
    const Point tile =
        WorldMapView::instance()->m_map->getTilePointByViewPoint(m_parent->getPosition() + getPos());
    const WorldCityInfo* ground = world->findTile(world->getIndexByPoint(tile));
    return ground && ground->terrainName == waterTerrain ? "ArmySpray" : "ArmySmoke";
}

void Soldier::addParitcle()
{
    // Off the screen the particles are dropped. That also clears m_ground, so they are made anew
    // when the figure comes back.
    if (!Rect({}, Director::shared()->getWinSize()).containsPoint(m_parent->convertToWorldSpace(getPos())))
        return removeParticles();
    WorldMapView* view = WorldMapView::instance();
    // Particles are made only when the kind of ground changes; on other ticks they are just moved.
    if (const std::string ground = getLandType(); ground != m_ground)
    {
        removeParticles();
        m_ground = ground;
        for (int i = 1; i <= 2 && m_info->slowDown; i++)
            if (ParticleSystem* mud = ParticleController::createParticle(numberedName("ArmyMud_%d", i)))
                view->addWalkParticleToBatch(mud, getParticleTag());
    }
    // The particles lie in the view's own layer, so the parent's position is added again. They sit
    // 10 points ahead of the figure.
    if (const auto mud = view->m_walkParticles.byTag.find(getParticleTag());
        mud != view->m_walkParticles.byTag.end())
        for (ParticleSystem* particle : mud->second)
            particle->setPosition(m_parent->getPosition() + getPos() + towards(m_direction, 10));
}

void Soldier::removeParticles()
{
    // An empty m_ground means that nothing has been made since the last removal. The view may
    // already be gone when the soldier is deleted.
    if (WorldMapView* view = WorldMapView::instance(); view && !m_ground.empty())
        view->removeWalkParticle(getParticleTag());
    m_ground.clear();
}

// Touches

bool Soldier::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return !WorldMapView::isMiniMapModel() && isTouchInside(m_sprite, touch);
}

void Soldier::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The finger must still be on the figure when it lifts, so sliding off cancels the tap.
    if (WorldMapView* view = WorldMapView::instance(); view && isTouchInside(m_sprite, touch))
        view->showTroopInfo(m_info->uuid);
}
