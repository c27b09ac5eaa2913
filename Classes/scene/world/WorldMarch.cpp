/*
 * Builds a march's column of figures and, when the battle starts, spreads it in arcs around the
 * target. The column is laid from front to rear, and the width each soldier phalanx reports
 * decides where the next one begins. For the battle the march's node is first set on the target's
 * outline; then spread points are worked out per phalanx, the figures sent off, volleys and deaths
 * started, and the node slid into the target. Which arms are present is asked of the march's
 * record again at each stage, not remembered from the time the column was built.
 */
#include "scene/world/WorldMarch.h"

#include "Ext/CCMathUtils.h"
#include "controller/WorldController.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/director/Scheduler.h"
#include "model/GlobalData.h"
#include "scene/world/WorldMapView.h"

#include <cmath>
#include <numbers>
#include <span>

using namespace MarchFigures;

namespace
{
/** From the front to the rear. */
constexpr int soldierSeq[] = {commander, vanguard, infantry, cavalry, archers, catapults, ghosts, dragon};
constexpr float phalanxGap = 30;
constexpr float ringGap = 80;
constexpr float halfTurn = std::numbers::pi_v<float>;

// Moves a point by up to 20 units along each axis, so that figures on an arc don't look evenly
// ruled. It draws from the shared random generator, so two calls with the same point give
// different places.
Point jittered(const Point& point)
{
    QBRandom& random = GlobalData::shared()->random;
    // Drawn in separate statements so that x comes before y; as two arguments of one call their
    // order would be unspecified.
    const auto x = static_cast<float>(random.nextInt(-20, 20));
    const auto y = static_cast<float>(random.nextInt(-20, 20));
    return point + Point(x, y);
}
} // namespace

WorldMarch* WorldMarch::create(MarchInfo& march, Node* marchNode, int noCommander)
{
    LOG_INFO("createArmy");
    WorldMarch* army = autoreleased(new WorldMarch(march, marchNode, noCommander));
    army->initArmy();
    return army;
}

WorldMarch::WorldMarch(MarchInfo& march, Node* marchNode, int noCommander)
    : m_info(march), m_marchNode(marchNode), m_noCommander(noCommander), m_fireTile(getStartIndex(march))
{
    LOG_INFO("=====WorldMarch %p", static_cast<void*>(this));
}

WorldMarch::~WorldMarch()
{
    putOutWarFire(m_fireTile);
    LOG_INFO("~~~~WorldMarch = %p", static_cast<void*>(this));
}

void WorldMarch::armyDelete()
{
    Scheduler::shared()->unscheduleAll(this);
}

// The column

float WorldMarch::getRoatAngle(const MarchInfo& march)
{
    // The angle runs from start to end, so it points the way the march walks. m_angle is measured
    // the other way round and in degrees, and the two can't be swapped.
    const Route route = walkedRoute(march);
    return (route.end - route.start).angle();
}

bool WorldMarch::isHaveCommander()
{
    return !isTutorialAt(stepWithoutCommander);
}

bool WorldMarch::isHaveNewGhost(int kind) const
{
    return m_info->ghostSoldiers.contains(kind);
}

// The arms don't share one source: the commander depends on the tutorial step, the ghosts on the
// ghost soldiers stored under vanguard and on the battle not having started, and the rest on the
// soldier map. The answer for ghosts can therefore change between building the column and the
// battle.
bool WorldMarch::isHaveArmy(int kind) const
{
    const MarchInfo& march = *m_info;
    if (kind == commander)
        return isHaveCommander();
    if (kind == ghosts)
        return isHaveNewGhost(vanguard) && march.displayState != MarchDisplay::startBattle;
    // A downloaded dragon is a skeleton, which the map draws.
    if (kind == dragon && !WorldController::dragonResIsDynamic(march))
        return WorldController::isHavingDragon(march);
    return getMap(march).contains(kind);
}

// An arm missing from the map counts as 0 troops, and the lookup adds no entry.
int WorldMarch::getTroops(int kind) const
{
    const MarchInfo::Soldiers& soldiers = getMap(*m_info);
    const auto found = soldiers.find(kind);
    return found == soldiers.end() ? 0 : found->second.total;
}

// Offsets go below zero towards the rear. With soldier widths of 60 and 90 and no commander, the
// first phalanx starts at 0, the second at -90 and the third at -210.
void WorldMarch::initArmy()
{
    const Route route = formationRoute(*m_info);
    m_angle = std::trunc(CCMathUtils::getAngle(route.end, route.start));
    float offset = 0;
    int zBase = 0;
    // The commander's width is taken off without a gap, so the first phalanx follows directly. His
    // z base of 9999 keeps him above the soldiers, whose bases start at 0.
    if (isHaveArmy(commander) && m_noCommander != 1)
        offset -= addArmyByType(commander, m_angle, 1, offset, 9999, m_marchNode);
    for (const int kind : soldierSeq)
    {
        if (kind == commander || kind == dragon || !isHaveArmy(kind))
            continue;
        // The ghosts' number comes from the ghost soldiers under vanguard, the same entry
        // isHaveArmy has just checked, so at() finds it.
        const int troops = kind == ghosts ? m_info->ghostSoldiers.at(vanguard).total : getTroops(kind);
        offset -= addArmyByType(kind, m_angle, troops, offset, zBase, m_marchNode) + phalanxGap;
        // Each phalanx gets its own band of z orders. A phalanx uses the values from base + 2 to
        // base + 1 + its number of figures, so bands stay apart up to 100 figures.
        zBase += 100;
    }
    if (isHaveArmy(dragon))
    {
        zBase += 100;
        // The dragon hovers over the middle of the column: with an offset of -300 at the rear it
        // is placed at -150. It takes no room from the soldiers, which is why it is added after
        // them.
        addArmyByType(dragon, m_angle, 1, offset / 2, 10000, m_marchNode);
    }
    // Counts 100 for each soldier phalanx and 100 for the dragon, whatever their widths: three
    // phalanxes and a dragon give 400. The commander adds nothing.
    m_info->troopLength = static_cast<float>(zBase);
}

float WorldMarch::addArmyByType(int kind, float angle, int troops, float offset, int zBase, Node* node)
{
    m_phalanxes[kind] = WorldPhalanx::create(kind, angle, troops, offset, zBase, node, m_info);
    return static_cast<float>(m_phalanxes[kind]->getPhalanxWid());
}

void WorldMarch::walk()
{
    // Walking again arms attck for another battle.
    m_isAttacking = false;
    for (const auto& [kind, phalanx] : m_phalanxes)
        phalanx->walk();
}

// The origin of the march's node, which is the head of the column, must lie inside the window;
// otherwise a tap on figures further back is ignored as well.
bool WorldMarch::chkShowTroop(const Point& point)
{
    const Node* layer = m_marchNode->getParent();
    const Rect window({}, Director::shared()->getWinSize());
    if (!layer || !window.containsPoint(layer->convertToWorldSpace(m_marchNode->getPosition())))
        return false;
    // The figures' bounding boxes are in the space of their parent, so the tapped point is brought
    // there before it is compared.
    const Point inColumn = m_marchNode->convertToNodeSpace(point);
    // The rear of a column waits unseen inside its city, where a tap is meant for the city.
    for (const Node* figure : m_marchNode->getChildren())
        if (figure->isVisible() && figure->boundingBox().containsPoint(inColumn))
        {
            WorldMapView::instance()->showTroopInfo(m_info->uuid);
            return true;
        }
    return false;
}

// The battle

void WorldMarch::attck()
{
    if (m_isAttacking)
        return;
    // The node has to stand on the outline before anything else starts, because moveMarchSprite
    // slides it from here into the target.
    m_marchNode->setPosition(WorldController::getCrossPointAtCity(*m_info, -1));
    m_isAttacking = true;
    // Must come before spreadTo, which sends the figures to the points handed out here.
    setSpreadPoint();
    for (const auto& [kind, phalanx] : m_phalanxes)
        phalanx->spreadTo();
    if (WorldController::isFourGrid(m_info->targetType))
    {
        cityAttack();
        // The call above fires the first volley at once and the scheduler brings the later ones,
        // until armyDelete unschedules them.
        Scheduler::shared()->schedule(&WorldMarch::cityAttack, this, 2.6f, 3, 0.4f, false, Scheduler::weak);
    }
    beAttacked();
    // Remembers the tile on which the fire is lit, so that the destructor puts out that same one.
    m_fireTile = getStartIndex(*m_info);
    if (WorldMapView* view = WorldMapView::instance())
        view->addBatchItem(BatchTagType::WarFire, m_fireTile);
    moveMarchSprite();
}

void WorldMarch::setSpreadPoint()
{
    setParentCircleCenter();
    // Sets m_spreadArc, which the point generators below read, so it has to run before the loop.
    setRadinBySoldierNum();
    float outerRadius = 0;
    std::map<int, float> radii = getSpreadRMap(outerRadius);
    const float heading = getRoatAngle(*m_info);
    for (const auto& [kind, phalanx] : m_phalanxes)
    {
        // An arm that is no longer present gets no new points. The check also matters for radii,
        // which holds archers and catapults only when they are present; indexing it without them
        // would insert a radius of 0.
        if (!isHaveArmy(kind))
            continue;
        // The phalanx passes this point on to its soldiers while it hands out the spread points,
        // so it must be set first.
        phalanx->setTargetPoint(m_targetPoint);
        if (kind == commander)
            phalanx->setSoldierSpredPoint(generateCommanderSpreadPt(outerRadius));
        else if (kind == infantry)
            phalanx->setSoldierSpredPoint(
                generateBuBingSpreadPt(radii[kind], heading, phalanx->getTotalNum()));
        else
            phalanx->setSoldierSpredPoint(generateSpreadPt(radii[kind], heading, phalanx->getTotalNum()));
    }
}

/** More soldiers close further round the enemy: 180, 200 or 220 degrees. */
void WorldMarch::setRadinBySoldierNum()
{
    constexpr float arcs[] = {halfTurn, 3.4906585f, 3.8397243f};
    // The first arm present from the infantry rearwards decides the arc alone; the vanguard isn't
    // considered and numbers aren't added up.
    int troops = 0;
    for (const int kind : std::span(soldierSeq).subspan(2))
        if (isHaveArmy(kind))
        {
            troops = getTroops(kind);
            break;
        }
    m_spreadArc = arcs[WorldPhalanx::getSizeClass(troops) - 1];
}

// Gives each arm its distance from the middle, moving outwards only past arms that are present.
// With all of them at a four-tile target: vanguard 80, infantry and cavalry 160, archers 240,
// catapults 360, ghosts 440, and the dragon half of that, 220. Without archers the catapults move
// in to 280.
std::map<int, float> WorldMarch::getSpreadRMap(float& outerRadius) const
{
    std::map<int, float> radii = {{commander, 0}};
    float radius = WorldController::isFourGrid(m_info->targetType) ? 80 : 100;
    radii[vanguard] = radius;
    radius += ringGap;
    radii[infantry] = radii[cavalry] = radius;
    if (isHaveArmy(infantry) || isHaveArmy(cavalry))
        radius += ringGap;
    if (isHaveArmy(archers))
    {
        radii[archers] = radius;
        radius += ringGap;
    }
    if (isHaveArmy(catapults))
    {
        radii[catapults] = radius + 40;
        radius += 40 + ringGap;
    }
    radii[ghosts] = radius;
    radii[dragon] = radius / 2;
    outerRadius = radius;
    return radii;
}

// Spaces the figures evenly over the arc, with the middle angle at its centre. Five figures on 180
// degrees stand 45 degrees apart, from 90 before the middle to 90 past it. A single figure gets a
// step of 0, which avoids dividing by zero.
std::vector<Point> WorldMarch::generateSpreadPt(float radius, float middle, int count) const
{
    const float step = count > 1 ? m_spreadArc / static_cast<float>(count - 1) : 0;
    std::vector<Point> points;
    for (int i = 0; i < count; i++)
        points.push_back(
            jittered(rotated({radius, 0}, middle - m_spreadArc / 2 + static_cast<float>(i) * step)));
    return points;
}

/** The infantry takes the other side. */
std::vector<Point> WorldMarch::generateBuBingSpreadPt(float radius, float heading, int count) const
{
    return generateSpreadPt(radius, heading + halfTurn, count);
}

// With the fire ball effect the commander keeps to the outermost radius; otherwise he stands at
// the centre, moved only by the jitter.
std::vector<Point> WorldMarch::generateCommanderSpreadPt(float outerRadius) const
{
    return {jittered(towards(m_angle, m_info->schoolEffect == fireBallEffect ? outerRadius : 0))};
}

// Phalanxes without an entry among the march's soldiers are told of 0 dead.
void WorldMarch::beAttacked()
{
    const MarchInfo::Soldiers& soldiers = m_info->soldiers;
    for (const auto& [kind, phalanx] : m_phalanxes)
        phalanx->killed(soldiers.contains(kind) ? soldiers.at(kind).dead : 0);
}

void WorldMarch::cityAttack(float /*seconds*/)
{
    for (int i = 0; i < arrowsPerVolley; i++)
        playAttackAnimation();
}

void WorldMarch::playAttackAnimation()
{
    using enum WorldCityType;
    const MarchInfo& march = *m_info;
    Point wall = viewPointOf(getStartIndex(march), march.serverId);
    // These targets cover four tiles, so the arrows start from their common middle instead of the
    // start tile's own point.
    if (isOneOf(march.targetType, {city, trebuchet, fortress}))
        wall += toMiddleOfFour;
    shootFromWall(m_marchNode, arrowPicture, wall - WorldController::getCrossPointAtCity(march, -1));
}

/** From the outline into the target, while the soldiers spread. */
void WorldMarch::moveMarchSprite()
{
    Point place = viewPointOf(getStartIndex(*m_info));
    if (m_info->stateType == MarchState::outbound && WorldController::isFourGrid(m_info->targetType))
        place += toMiddleOfFour;
    m_marchNode->runAction(MoveTo::create(1, place));
}
