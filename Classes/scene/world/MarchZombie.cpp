/*
 * Puts the monsters of one march on the map as a formation of separate sprites and plays their
 * assault on a city. The group builds its formation from the monster's table row, and the
 * formation gives one zombie per usable entry its place, depth and attack point. In a fight on a
 * city the zombies first walk to their places; timers then set them attacking and let chosen ones
 * die, while arrows fly from the wall. A zombie's state has to be set before its animation is
 * started, because the frames are picked by that state. armyDelete drops the group's timers.
 */
#include "scene/world/MarchZombie.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCMathUtils.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/WorldController.h"
#include "engine/action/Animation.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/director/Scheduler.h"
#include "engine/input/TouchDispatcher.h"
#include "model/GlobalData.h"
#include "scene/world/WorldMapView.h"

#include <cmath>

using namespace MarchFigures;

namespace
{
constexpr const char* blackKnightId = "9430";

/** Entries are set apart by "|", their fields by ";". */
std::vector<std::vector<std::string>> readEntries(const std::string& monsterId, const char* property)
{
    std::vector<std::vector<std::string>> entries;
    // A value of "a;1|b;2" becomes {{a, 1}, {b, 2}}.
    for (const std::string& entry :
         CCCommonUtils::splitString(CCCommonUtils::getPropById(monsterId, property), "|"))
        entries.push_back(CCCommonUtils::splitString(entry, ";"));
    return entries;
}

Point pointOf(const std::string& x, const std::string& y)
{
    return {static_cast<float>(integerOf(x)), static_cast<float>(integerOf(y))};
}

/** Zombies line up by the raised end of their route, whichever way they go. */
Route zombieRoute(const MarchInfo& march)
{
    return {viewPointOf(MarchArmy::getStartIndex(march)),
            viewPointOf(MarchArmy::getEndIndex(march)) + toMiddleOfFour};
}
} // namespace

// The group

MarchZombie* MarchZombie::create(MarchInfo& march, Node* marchNode)
{
    MarchZombie* group = autoreleased(new MarchZombie(march, marchNode));
    group->initArmy();
    return group;
}

MarchZombie::~MarchZombie()
{
    putOutWarFire(getStartIndex(*m_info));
}

void MarchZombie::initArmy()
{
    // Black knights share one fixed row of the tables; for other marches ouid names the row.
    const std::string monsterId =
        m_info->marchType == MarchMethodType::blackKnight ? blackKnightId : m_info->ouid;
    const Route route = formationRoute(*m_info);
    const float direction = std::trunc(CCMathUtils::getAngle(route.end, route.start));
    m_phalanx = ZombiePhalanx::create(monsterId, direction, m_marchNode, m_info);
    // A row without attack_time leaves m_attackTime at its default of 10.
    if (const std::string seconds = CCCommonUtils::getPropById(monsterId, "attack_time"); !seconds.empty())
        m_attackTime = static_cast<float>(realOf(seconds));
}

void MarchZombie::armyDelete()
{
    Scheduler::shared()->unscheduleAll(this);
}

bool MarchZombie::isMarchToPlayer() const
{
    return m_info->endPointIndex ==
           WorldController::getIndexByPoint(WorldController::getInstance()->selfCityPoint);
}

void MarchZombie::walk()
{
    // With the flag cleared, the next attck() plays a fight again.
    m_isAttacking = false;
    if (m_phalanx)
        m_phalanx->walk();
}

void MarchZombie::attck()
{
    // A repeated call during the fight would send the zombies off again and shoot another volley.
    if (m_isAttacking)
        return;
    m_isAttacking = true;
    if (m_info->targetType == WorldCityType::city)
    {
        const Route route = zombieRoute(*m_info);
        if (m_phalanx)
            m_phalanx->moveToCityAttackPos(normalized(CCMathUtils::getAngle(route.end, route.start)));
        Scheduler* timers = Scheduler::shared();
        // The delay of 1 equals the duration of the MoveTo in ZombieSoldier::moveToCityAttackPos.
        // ZombieSoldier::attack stops the sprite's actions, so an earlier start would cut that
        // walk short.
        timers->schedule(&MarchZombie::cityAttack, this, 2.6f, 3, 1, false, Scheduler::weak);
        // Repeats once, for the two steps in which ZombiePhalanx::zombieDie works through its
        // list.
        timers->schedule(&MarchZombie::zombieDie, this, 1.5f, 1, 0, false, Scheduler::weak);
        // The first volley goes off at once; the timer below adds the later ones.
        schedulePlayArrow();
        timers->schedule(&MarchZombie::schedulePlayArrow, this, 2.6f, 3, 0.4f, false, Scheduler::weak);
    }
    beAttacked();
}

void MarchZombie::cityAttack(float /*seconds*/)
{
    if (m_phalanx)
        m_phalanx->attack();
}

void MarchZombie::zombieDie(float /*seconds*/)
{
    if (m_phalanx)
        m_phalanx->zombieDie();
}

void MarchZombie::schedulePlayArrow(float /*seconds*/)
{
    for (int i = 0; i < arrowsPerVolley; i++)
        playArrowAnimation();
}

void MarchZombie::playArrowAnimation()
{
    if (const WorldMapView* view = WorldMapView::instance(); view && view->m_map)
        shootFromWall(m_marchNode, "world5_jian.png", wallOf(*m_info, m_info->serverId));
}

// Its formation

ZombiePhalanx* ZombiePhalanx::create(const std::string& monsterId, float angle, Node* marchNode,
                                     const MarchRef& march)
{
    ZombiePhalanx* phalanx = autoreleased(new ZombiePhalanx(monsterId, march));
    return phalanx->init(angle, marchNode) ? phalanx : nullptr;
}

ZombiePhalanx::~ZombiePhalanx()
{
    // The dispatcher holds the zombies too, so letting go of the map alone would leave them there,
    // still taking taps.
    for (const auto& [key, zombie] : m_soldiers)
        zombie->soldierDelete();
}

bool ZombiePhalanx::init(float angle, Node* marchNode)
{
    const Route route = zombieRoute(*m_info);
    const float rotation = (route.end - route.start).angle();
    const auto entries = readEntries(m_monsterId, "monster");
    std::multimap<float, ZombieSoldier*> byHeight;
    for (int i = 0; i < std::ssize(entries); i++)
    {
        const std::vector<std::string>& fields = entries[i];
        if (fields.size() < 8)
            continue;
        // The table gives places for an unturned formation; the rotation lines them up with the
        // route.
        const Point place = rotated(pointOf(fields[6], fields[7]), rotation);
        // The key is the entry's index even when earlier entries were skipped, because
        // getAttactPoint finds the matching attack point by that index.
        m_soldiers[i] = ZombieSoldier::create(marchNode, fields[0], angle, place, m_info);
        byHeight.emplace(place.y, m_soldiers[i]);
    }
    // Makes create return null, which is why the group tests m_phalanx before each use.
    if (m_soldiers.empty())
        return false;
    getDieList();
    setZOrder(byHeight);
    getAttactPoint(rotation, route.end);
    return true;
}

/** One to four survive. */
void ZombiePhalanx::getDieList()
{
    std::vector<int> keys;
    for (const auto& [key, zombie] : m_soldiers)
        keys.push_back(key);
    const auto all = static_cast<int>(keys.size());
    m_dieIndex = 0;
    m_dieList = pickSome(keys, GlobalData::shared()->random.nextInt(all - 4, all));
}

void ZombiePhalanx::setZOrder(const std::multimap<float, ZombieSoldier*>& byHeight)
{
    // The map runs from the lowest zombie upwards, so those further down the screen are drawn in
    // front. Three zombies get 4, 3 and 2; none gets 0, which getAnimate takes as no order at all.
    int z = static_cast<int>(byHeight.size()) + 1;
    for (const auto& [height, zombie] : byHeight)
        zombie->setZOrder(z--);
}

void ZombiePhalanx::getAttactPoint(float rotation, const Point& target)
{
    const Point base = target - WorldController::getCrossPointAtCity(*m_info, -1);
    const auto entries = readEntries(m_monsterId, "attack_points");
    for (const auto& [key, zombie] : m_soldiers)
    {
        // A zombie left out here keeps m_hasAttackPos false and finds its own spot in
        // moveToCityAttackPos.
        if (key >= std::ssize(entries) || entries[key].size() < 2)
            continue;
        const Point place = base + rotated(pointOf(entries[key][0], entries[key][1]), rotation);
        zombie->setAttackPos(place);
        zombie->setAttackDirection(CCMathUtils::getAngle(base, place));
    }
}

void ZombiePhalanx::walk()
{
    for (const auto& [key, zombie] : m_soldiers)
        zombie->walk();
}

void ZombiePhalanx::attack()
{
    for (const auto& [key, zombie] : m_soldiers)
    {
        // Setting a dying zombie back to attacking would raise it in the middle of its death.
        if (zombie->getState() == State::dying)
            continue;
        zombie->setState(State::attacking);
        zombie->attack();
    }
}

void ZombiePhalanx::moveToCityAttackPos(float angle)
{
    for (const auto& [key, zombie] : m_soldiers)
        zombie->moveToCityAttackPos(angle);
}

void ZombiePhalanx::zombieDie()
{
    // m_dieIndex remembers where the last call stopped. With five on the list, the first call
    // takes entries 0 and 1, the next one 2 to 4.
    const size_t end = m_dieIndex == 0 ? m_dieList.size() / 2 : m_dieList.size();
    for (; m_dieIndex < end; m_dieIndex++)
    {
        ZombieSoldier* zombie = m_soldiers.at(m_dieList[m_dieIndex]);
        if (zombie->getState() == State::dying)
            continue;
        zombie->setState(State::dying);
        // Despite its name this plays whatever state was just set, here the death.
        zombie->attack();
    }
}

// A zombie

ZombieSoldier* ZombieSoldier::create(Node* marchNode, const std::string& picPrefix, float direction,
                                     const Point& position, const MarchRef& march)
{
    ZombieSoldier* zombie = autoreleased(new ZombieSoldier(march));
    zombie->m_picPrefix = picPrefix;
    zombie->m_direction = direction;
    zombie->m_position = zombie->m_attackPos = position;
    zombie->m_sprite = CCLoadSprite::createSprite("zombie1_N_attack_2.png");
    marchNode->addChild(zombie->m_sprite, 1);
    zombie->walk();
    // The last argument keeps a touch that this zombie claims from going on to others.
    TouchDispatcher::shared()->addTargetedDelegate(zombie, WorldMapView::marchTouchPriority, true);
    return zombie;
}

void ZombieSoldier::soldierDelete()
{
    m_sprite->stopAllActions();
    TouchDispatcher::shared()->removeDelegate(this);
}

FiniteTimeAction* ZombieSoldier::getAnimate(float direction, State state)
{
    constexpr int loopFrames = 9;
    const Facing facing = facingOf(direction);
    m_sprite->setFlipX(facing.isMirrored);
    if (m_zOrder > 0)
        m_sprite->setZOrder(m_zOrder);
    // The death frames are the same for all prefixes and facings, but the mirroring and depth set
    // above still apply.
    if (state == State::dying)
        return animateFrames(numberedFrames("tongyong_die_", 6), state);
    const std::string stem = m_picPrefix + "_" + facing.key + "_" + wordFor(state) + "_";
    // A random first frame keeps the zombies from moving in step.
    const int phase = GlobalData::shared()->random.nextInt(0, loopFrames);
    return animateFrames(numberedFrames(stem, loopFrames, phase), state);
}

// Ends whatever the sprite is doing, a walk to the city included, and puts it at m_position. A
// caller that wants it to stay where it is must store that place first, as attack() does.
void ZombieSoldier::resetAnimate(float direction, State state)
{
    m_sprite->stopAllActions();
    if (m_sprite->isVisible())
        m_sprite->setOpacity(255);
    FiniteTimeAction* animation = getAnimate(direction, state);
    if (state == State::dying)
        animation = Sequence::create(animation, NodeCallback::create(this, &ZombieSoldier::playDeadAniBack));
    m_sprite->runAction(animation);
    m_sprite->setPosition(m_position);
}

void ZombieSoldier::playDeadAniBack(Node* sprite)
{
    fadeAway(sprite, 2);
}

void ZombieSoldier::walk()
{
    resetAnimate(m_direction, m_state);
}

void ZombieSoldier::attack()
{
    m_sprite->setOpacity(255);
    // Without an attack point the zombie fights where its walk has brought it; the old m_position
    // would throw it back into the formation.
    m_position = m_hasAttackPos ? m_attackPos : m_sprite->getPosition();
    if (m_hasAttackPos)
        m_direction = m_attackDirection;
    resetAnimate(m_direction, m_state);
}

void ZombieSoldier::setPos(const Point& position)
{
    m_position = position;
    resetAnimate(m_direction, m_state);
}

void ZombieSoldier::setAttackPos(const Point& position)
{
    m_attackPos = position;
    m_hasAttackPos = true;
}

void ZombieSoldier::moveToCityAttackPos(float angle)
{
    // The random part spreads the zombies out in depth. m_hasAttackPos stays false, so attack()
    // goes by the sprite's position and not by this target.
    if (!m_hasAttackPos)
        m_attackPos = m_position + towards(angle, WorldMapView::halfTile.length() + randomBelow(40));
    m_sprite->runAction(MoveTo::create(1, m_attackPos));
}

bool ZombieSoldier::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isTouchInside(m_sprite, touch);
}

void ZombieSoldier::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A finger that has slid off the zombie before lifting opens nothing.
    if (WorldMapView* view = WorldMapView::instance(); view && isTouchInside(m_sprite, touch))
        view->showTroopInfo(m_info->uuid);
}
