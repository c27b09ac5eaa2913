/*
 * Lines up a march's phalanxes one behind the other and moves them around the target when the
 * battle starts. A cursor, advanced by the width of each new phalanx, gives the next one its
 * place, and the map of phalanxes by kind serves walking, spreading and dying alike. An attack
 * spreads the rows, lets the defenders shoot, hands out the dead and lights a fire on the map. It
 * plays once until walk() clears the flag. The destructor takes the fire off the map again.
 */
#include "scene/world/MarchArmy.h"

#include "Ext/CCMathUtils.h"
#include "controller/WorldController.h"
#include "engine/action/Action.h"
#include "engine/base/Log.h"
#include "engine/director/Scheduler.h"
#include "scene/world/Phalanx.h"
#include "scene/world/WorldMapView.h"

#include <algorithm>
#include <cmath>

using namespace MarchFigures;

namespace
{
using Slots = std::vector<Phalanx::Slot>;

/** The throne's outline, in the pixels of its picture from the top. */
constexpr Point throneRing[] = {{16, 327},  {50, 261},  {111, 208}, {198, 169}, {278, 152},
                                {360, 147}, {451, 157}, {527, 179}, {587, 218}, {640, 261},
                                {670, 327}, {640, 408}, {587, 453}, {527, 487}, {451, 516},
                                {360, 530}, {278, 516}, {198, 487}, {112, 453}, {50, 398}};

Point fromThroneTile(const Point& pixel)
{
    // Turns y, counted down from the picture's top, into y upwards, then measures from the
    // throne's tile: pixel (360, 530) becomes (-64, -193).
    return Point(pixel.x, 529 - pixel.y) - Point(424, 192);
}

/** The two edges of the throne that are nearest to the march, which sees the throne's tile at `target`. */
Slots slotsAtThrone(const Point& target)
{
    Slots slots;
    for (size_t i = 0; i < std::size(throneRing); i++)
    {
        const Point first = fromThroneTile(throneRing[i]);
        // The remainder joins the last point to the first and so closes the ring.
        const Point second = fromThroneTile(throneRing[(i + 1) % std::size(throneRing)]);
        slots.push_back({target + (first + second) / 2, CCMathUtils::getAngle(first, second) + 90});
    }
    // Places are relative to the march, so their length is the distance from it. Fractions are cut
    // off, so edges at 100.2 and 100.9 count as equally near and keep the ring's order.
    std::ranges::stable_sort(slots, {},
                             [](const Phalanx::Slot& slot) { return std::trunc(slot.place.length()); });
    slots.resize(2);
    return slots;
}

/** The two sides of a tile that a march meets when it comes at that angle. */
Slots slotsAtTile(WorldCityType kind, const Point& target, float approach)
{
    constexpr float slope = 26.56505f; // of a tile's edge
    constexpr Point sides[] = {{-1, -0.5f}, {-1, 0.5f}, {1, 0.5f}, {1, -0.5f}};
    constexpr float facings[] = {235, 130, 50, 310};
    // The approach must be within 0 to 360, since a negative angle would fall to side 0. At 90 it
    // is past the slope and below 153.4, so the march meets side 3 first and then, wrapping round,
    // side 0.
    int first = 1;
    if (approach < slope || approach >= 360 - slope)
        first = 0;
    else if (approach < 180 - slope)
        first = 3;
    else if (approach < 270 - slope)
        first = 2;
    const int second = (first + 1) % 4;

    const bool isMonster = isOneOf(kind, {WorldCityType::monster, WorldCityType::boss});
    // The first row stands a little nearer than the second: 30.72 against 32 for monsters, 61.44
    // against 64 at a trebuchet, and 51.2 against 64 elsewhere.
    float firstReach = isMonster ? 51.2f * 0.6f : 51.2f;
    if (kind == WorldCityType::trebuchet)
        firstReach *= 1.2f;
    return {{target + sides[first] * firstReach, facings[first]},
            {target + sides[second] * (isMonster ? 32.f : 64.f), facings[second]}};
}
} // namespace

unsigned MarchArmy::getStartIndex(const MarchInfo& march)
{
    return march.stateType == MarchState::staying ? march.endPointIndex : march.startPointIndex;
}

unsigned MarchArmy::getEndIndex(const MarchInfo& march)
{
    return march.stateType == MarchState::staying ? march.startPointIndex : march.endPointIndex;
}

const MarchInfo::Soldiers& MarchArmy::getMap(const MarchInfo& march)
{
    return march.displayState == MarchDisplay::startBattle ? march.soldiers : march.leaderSoldiers;
}

MarchArmy* MarchArmy::create(MarchInfo& march, Node* parent)
{
    LOG_INFO("createArmy");
    MarchArmy* army = autoreleased(new MarchArmy(march, parent));
    army->initArmy();
    return army;
}

MarchArmy::MarchArmy(MarchInfo& march, Node* parent) : m_info(march), m_parent(parent) {}

MarchArmy::~MarchArmy()
{
    using enum BatchTagType;
    // These items belong to the map's batches and would outlast the army. Without a map there is
    // nothing to take away.
    if (WorldMapView* view = WorldMapView::instance())
        for (const BatchTagType item : {CityCollapse1, CityCollapse2, CityCollapse3, WarFire})
            view->delBatchItem(item, getStartIndex(*m_info));
}

void MarchArmy::armyDelete()
{
    // Stops the volleys that attck() has scheduled and that are still to come.
    Scheduler::shared()->unscheduleAll(this);
}

bool MarchArmy::isHaveCommander()
{
    return !isTutorialAt(stepWithoutCommander);
}

void MarchArmy::initArmy()
{
    const Route route = formationRoute(*m_info);
    // The angle points from the goal back to the start, so the phalanxes trail behind the head in
    // the order in which they are added here.
    const float direction = CCMathUtils::getAngle(route.end, route.start);
    if (isHaveCommander())
        addArmyByType(commander, direction, 1);
    for (const int kind : {vanguard, infantry, cavalry, archers, catapults})
        if (isHaveArmy(kind))
            addArmyByType(kind, direction, getMap(*m_info).at(kind).total);
    // Ghosts are listed under the vanguard's key but kept as a kind of their own, last in the line
    // and behind an extra gap of 40.
    if (isHaveNewGhost(vanguard) && m_info->displayState != MarchDisplay::startBattle)
    {
        m_cursor += 40;
        addArmyByType(ghosts, direction, m_info->ghostSoldiers.at(vanguard).total);
    }
    // Aims the camera at the middle of the line: a cursor of 245 moves it 122 back from the head.
    m_info->cameraOffset = towards(direction, static_cast<float>(m_cursor / 2));
}

void MarchArmy::addArmyByType(int kind, float direction, int troops)
{
    m_phalanxes[kind] =
        Phalanx::create(kind, direction, troops, m_parent, {static_cast<float>(m_cursor), 0}, m_info);
    // The width is known only once the phalanx exists. One placed at 5 and 60 wide puts the next
    // at 85.
    m_cursor += m_phalanxes[kind]->getW() + 20;
}

void MarchArmy::walk()
{
    m_isAttacking = false;
    for (const auto& [kind, phalanx] : m_phalanxes)
        phalanx->walk();
}

void MarchArmy::attck()
{
    using enum WorldCityType;
    if (m_isAttacking)
        return;
    // Set before anything plays, so that further calls during the battle neither restart it nor
    // schedule more volleys.
    m_isAttacking = true;
    spread();
    if (isOneOf(m_info->targetType, {city, resource, throne, trebuchet, fortress, banner}))
    {
        // The first volley flies at once, the later ones come from the scheduler. Monsters aren't
        // among these targets and shoot no arrows.
        cityAttack();
        Scheduler::shared()->schedule(&MarchArmy::cityAttack, this, 2.6f, 3, 0.4f, false, Scheduler::weak);
    }
    beAttacked();
    if (WorldMapView* view = WorldMapView::instance())
        view->addBatchItem(BatchTagType::WarFire, getStartIndex(*m_info));
}

/** Archers stay at the march's head and catapults behind it; all others close in. */
void MarchArmy::spread()
{
    const MarchInfo& march = *m_info;
    // While the march stays at its target, the start is the battle's tile and the end is its home.
    Point start = viewPointOf(getStartIndex(march));
    if (WorldController::isFourGrid(march.targetType))
        start += toMiddleOfFour;
    const Point end = viewPointOf(getEndIndex(march)) + toMiddleOfFour;
    // Phalanxes are placed relative to where the march has halted, so the tile's position is taken
    // from there.
    const Point target = start - WorldController::getCrossPointAtCity(march, -1);
    const Slots front =
        march.targetType == WorldCityType::throne
            ? slotsAtThrone(target)
            : slotsAtTile(march.targetType, target, normalized(CCMathUtils::getAngle(end, start)));
    // Swapping the ends turns the archers and catapults towards the battle's tile.
    const float rearFacing = CCMathUtils::getAngle(start, end);
    const Point heading =
        Point(static_cast<float>(march.speedX), static_cast<float>(march.speedY)).normalized();
    for (const auto& [kind, phalanx] : m_phalanxes)
    {
        // An empty place is the head itself. Catapults go 102.4 against the direction of travel,
        // and ghosts get no new place.
        if (kind == archers)
            phalanx->spreadTo({{{}, rearFacing}});
        else if (kind == catapults)
            phalanx->spreadTo({{heading * -102.4f, rearFacing}});
        else if (kind != ghosts)
            phalanx->spreadTo(front);
    }
}

void MarchArmy::beAttacked()
{
    const MarchInfo::Soldiers& soldiers = m_info->soldiers;
    // Counts the dead of the whole march, even where getMap() gives the leader's soldiers only. A
    // kind that isn't listed there loses none.
    for (const auto& [kind, phalanx] : m_phalanxes)
        phalanx->killed(soldiers.contains(kind) ? soldiers.at(kind).dead : 0);
}

void MarchArmy::cityAttack(float /*seconds*/)
{
    for (int i = 0; i < arrowsPerVolley; i++)
        playAttackAnimation();
}

void MarchArmy::playAttackAnimation()
{
    shootFromWall(m_parent, arrowPicture, wallOf(*m_info, -1));
}
