/*
 * Turns configuration rows into the figures of one arm and passes the march's orders on to them.
 * The troop number picks a size class, the class picks the blocks of places and the width, and one
 * soldier is created per place, so the number of figures comes from the configuration and not from
 * the troops. Places are worked out with the route along x, shifted by the phalanx's offset and
 * then turned to the route's heading. Spread points must be handed out before the figures are told
 * to spread.
 */
#include "scene/world/WorldPhalanx.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/NumberedName.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/action/Action.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ReadReal.h"
#include "engine/base/ValueDict.h"
#include "scene/world/WorldMarch.h"

#include <algorithm>

using namespace MarchFigures;

namespace
{
/** Both tell which of two stands higher on the screen. */
bool sortSoldierPt(const Point& one, const Point& other)
{
    // Compares whole numbers, so heights that become the same integer count as equal and may end
    // up in either order.
    return integerOf(one.y) > integerOf(other.y);
}

bool sortSoldier(const WorldSoldier* one, const WorldSoldier* other)
{
    return sortSoldierPt(one->getSoldierPt(), other->getSoldierPt());
}

float numberOf(const std::string& configId, const std::string& property)
{
    return static_cast<float>(rowOf(configId)->getDouble(property));
}
} // namespace

WorldPhalanx* WorldPhalanx::create(int kind, float angle, int troops, float offset, int zBase,
                                   Node* marchNode, const MarchRef& march)
{
    WorldPhalanx* phalanx = autoreleased(new WorldPhalanx(kind, troops, zBase, march));
    phalanx->init(angle, offset, marchNode);
    return phalanx;
}

WorldPhalanx::WorldPhalanx(int kind, int troops, int zBase, const MarchRef& march)
    : m_count(troops), m_type(kind), m_info(march), m_zBase(zBase)
{
}

WorldPhalanx::~WorldPhalanx()
{
    for (WorldSoldier* soldier : m_soldiers)
        soldier->soldierDelete();
}

void WorldPhalanx::init(float angle, float offset, Node* marchNode)
{
    const float heading = WorldMarch::getRoatAngle(*m_info);
    // The width belongs to the same size class as the places. It is stored during creation because
    // the march reads it right afterwards to place the next phalanx.
    setPhalanxWid(static_cast<int>(numberOf(getConfigId(m_type, *m_info), getConfigWid())));
    // A multimap, since soldiers of one row can share a height and a plain map would drop all but
    // one of them from the z ordering.
    std::multimap<float, WorldSoldier*> byHeight;
    for (const Point& point : getPointList())
    {
        // The offset is added before turning, while x still runs along the route: a place at (-20,
        // 10) in a phalanx at -90 becomes (-110, 10) and is then rotated about the node's origin.
        const Point place = rotated(point + Point(offset, 0), heading);
        m_soldiers.emplace_back(WorldSoldier::create(marchNode, m_type, angle, place, m_info));
        byHeight.emplace(place.y, m_soldiers.back());
    }
    setZOrder(byHeight);
}

// The formation

std::string WorldPhalanx::getConfigId(int kind, const MarchInfo& march)
{
    switch (kind)
    {
    case infantry:
        return "910003";
    case cavalry:
        return "910002";
    case archers:
        return "910004";
    case catapults:
        return "910005";
    case vanguard:
        return "910001";
    case ghosts:
        return "910006";
    case commander:
        // The effect number fills the hundreds: effect 3 gives "910300" and effect 0 gives
        // "910000".
        return numberedName("910%03d", march.schoolEffect * 100);
    case dragon:
        return WorldController::getDragonConfig(march);
    default:
        return {};
    }
}

// Returns 1, 2 or 3, with both limits inclusive: if rang1 were 1000, then 1000 troops would be
// class 1 and 1001 class 2. WorldMarch uses the result minus 1 as an index into three arcs, so a
// further class needs a further arc there.
int WorldPhalanx::getSizeClass(int troops)
{
    const auto limit = [](const char* name) { return rowOf("900000")->getInt(name); };
    if (troops <= limit("rang1"))
        return 1;
    return troops <= limit("rang2") ? 2 : 3;
}

std::string WorldPhalanx::getConfigRang() const
{
    // In the tutorial step without a commander a formation of its own replaces the size classes;
    // getConfigWid makes the same choice, so places and width stay matched.
    return isTutorialAt(stepWithoutCommander) ? "guide" : numberedName("rang%d", getSizeClass(m_count));
}

std::string WorldPhalanx::getConfigWid() const
{
    return isTutorialAt(stepWithoutCommander) ? "guidewid" : numberedName("wid%d", getSizeClass(m_count));
}

// The property lists blocks separated by "|", each with a start x, a start y, rows and columns.
// The counts are read as floats along with the start and then cut to whole numbers.
std::vector<WorldPhalanx::Block> WorldPhalanx::getPointConfig(const std::string& configId,
                                                              const std::string& property)
{
    std::vector<Block> blocks;
    for (const std::string& entry :
         CCCommonUtils::splitString(CCCommonUtils::getPropById(configId, property), "|"))
    {
        Point start;
        float rows = 0;
        float columns = 0;
        readReals(entry, {&start.x, &start.y, &rows, &columns});
        blocks.push_back({start, static_cast<int>(rows), static_cast<int>(columns)});
    }
    return blocks;
}

/** With x along the route, so that they extend backwards from 0. */
std::vector<Point> WorldPhalanx::getPointList() const
{
    const std::string configId = getConfigId(m_type, *m_info);
    // Rows follow each other along the route by offX, columns stand side by side by offY. A block
    // at (10, -20) with 2 rows, 3 columns and spacing (15, 20) gives x of -10 and -25, each with y
    // of -20, 0 and 20.
    const Point spacing(numberOf(configId, "offX"), numberOf(configId, "offY"));
    std::vector<Point> points;
    for (const Block& block : getPointConfig(configId, getConfigRang()))
        for (int row = 0; row < block.rows; row++)
            for (int column = 0; column < block.columns; column++)
                points.emplace_back(-(block.start.x + static_cast<float>(row) * spacing.x),
                                    block.start.y + static_cast<float>(column) * spacing.y);
    return points;
}

void WorldPhalanx::setZOrder(const std::multimap<float, WorldSoldier*>& byHeight) const
{
    // The map runs from the lowest soldier up, and z falls with each step, so figures lower on the
    // screen cover those behind them. With a base of 100 and nine figures the lowest gets 110 and
    // the highest 102.
    int z = m_zBase + getTotalNum() + 1;
    for (const auto& [height, soldier] : byHeight)
        soldier->setZOrder(z--);
}

// Orders

void WorldPhalanx::walk()
{
    for (WorldSoldier* soldier : m_soldiers)
        soldier->walk();
}

/** The highest soldier gets the highest point, so that their ways don't cross. */
void WorldPhalanx::setSoldierSpredPoint(std::vector<Point> points)
{
    // Points and soldiers are paired one to one, so on a mismatch nothing is changed and the
    // soldiers keep their earlier points.
    if (points.size() != m_soldiers.size())
        return;
    // Sorts a copy, because killed addresses m_soldiers by index and its order has to stay that of
    // the formation.
    std::vector<WorldSoldier*> soldiers(m_soldiers.begin(), m_soldiers.end());
    std::ranges::sort(points, sortSoldierPt);
    std::ranges::sort(soldiers, sortSoldier);
    for (size_t i = 0; i < soldiers.size(); i++)
    {
        soldiers[i]->setTargetPoint(m_targetPoint);
        soldiers[i]->setSpreadPoint(points[i]);
    }
}

void WorldPhalanx::spreadTo()
{
    for (WorldSoldier* soldier : m_soldiers)
        soldier->spreadTo();
}

// Scales the dead troops to figures: pickFallen gets the number of figures, the troops they stand
// for and the dead, and returns indexes into m_soldiers. The first falls at once and each further
// one an interval later, so with 0.1 the delays would be 0, 0.1 and 0.2.
void WorldPhalanx::killed(int deadTroops)
{
    float delay = 0;
    for (const int index : pickFallen(getTotalNum(), m_count, deadTroops))
    {
        m_soldiers[index]->playDeadAni(delay);
        delay += deathInterval(getTotalNum());
    }
}
