#include "controller/FunBuildController.h"

#include "model/GlobalData.h"

#include <cmath>
#include <set>

// Where soldiers walk and stand in the city, in its own coordinates. The streets under their feet are painted
// from tools/art/city_plan.py.

using Path = FunBuildController::Path;

static Path operator+(Path start, const Path& rest)
{
    start.insert(start.end(), rest.begin(), rest.end());
    return start;
}

/** From the slots near the exit of the city, and from those that lie up the street. */
static void layStreets(std::map<int, Path>& paths, std::map<int, std::vector<int>>& depths)
{
    const Path exit{{700, 1020}, {540, 920}, {320, 900}, {220, 790}};
    const Path street = Path{{1450, 1380}, {1310, 1380}, {970, 1210}, {970, 1150}} + exit;
    paths[6] = {{905, 740}, {790, 680}, {720, 570}};
    paths[7] = Path{{450, 1290}, {490, 1210}, {670, 1120}} + exit;
    paths[8] = {{440, 970}, {540, 920}, {320, 900}, {220, 790}};
    paths[14] = Path{{1575, 1530}, {1660, 1485}} + street;
    paths[15] = Path{{1925, 1705}, {2010, 1660}, {1660, 1485}} + street;
    paths[16] = Path{{2275, 1880}, {2362, 1836}, {2010, 1660}, {1990, 1650}, {1660, 1485}} + street;

    // Behind the houses until the exit is in sight.
    depths[6] = depths[8] = {900};
    for (const auto& [slot, depth] :
         {std::pair(7, 600), std::pair(14, 400), std::pair(15, 400), std::pair(16, 400)})
    {
        depths[slot].assign(paths[slot].size() - exit.size(), depth);
        depths[slot].push_back(900);
    }
}

/** The way there and the way on, without the stretch that would be walked forth and back. */
static Path shortcut(Path there, const Path& onward)
{
    auto next = onward.begin();
    while (there.size() > 1 && there[there.size() - 2] == *next)
    {
        there.pop_back();
        ++next;
    }
    return there + Path(next, onward.end());
}

/** From the barracks to each drill ground: all ways meet in the square in the middle of the town. */
static void layDrillPaths(std::map<int, Path>& paths, std::map<int, std::vector<int>>& depths)
{
    const Point square(2260, 1518);
    const Point east(2633, 1700);
    const Point west(2125, 1584);
    const Point south(2180, 1280);
    const Point towardsGate(2380, 1380);
    const std::pair<int, Path> toSquare[] = {{9, {{2815, 1621}, east, square}},
                                             {10, {{2215, 1628}, west, square}},
                                             {11, {{2525, 1452}, towardsGate, square}},
                                             {12, {{2570, 1800}, {2500, 1767}, east, square}},
                                             {13, {{2085, 1350}, south, square}}};
    const Path fromSquare[FunBuildController::drillGroundCount] = {
        {towardsGate, {2431, 1277}, {2666, 1080}},
        {east, {2972, 1858}, {2934, 1945}, {3098, 2035}, {3394, 1993}, {3685, 1969}, {3704, 1840}},
        {south, {2072, 943}, {1919, 856}},
        {south, {1856, 1150}, {1650, 1150}, {1458, 1054}},
        {west, {1990, 1650}, {1450, 1380}, {1310, 1380}, {970, 1210}, {628, 1225}, {587, 1517}}};
    for (const auto& [slot, there] : toSquare)
    {
        for (int ground = 0; ground < FunBuildController::drillGroundCount; ++ground)
            paths[slot + 10 * ground] = shortcut(there, fromSquare[ground]);
        depths[slot] = {100, 100, 100};
    }
    paths[53].pop_back(); // from slot 13 the way to the far ground ends at the last corner
}

/** Three rows of three places on each ground, row by row over all grounds: the middle one, front, back. */
static Path placesOfDrill()
{
    const Point firsts[FunBuildController::drillGroundCount] = {
        {2471, 1000}, {3636, 1725}, {1756, 765}, {1276, 935}, {576, 1495}};
    Path places;
    for (const float row : {0.f, 1.f, -1.f})
        for (const Point& first : firsts)
            for (const float place : {0.f, 1.f, 2.f})
                places.emplace_back(first.x + 124 * place + 140 * row,
                                    std::round(first.y + 64.5f * place - 67.4f * row));
    return places;
}

static std::map<int, Path> lanesThroughGate()
{
    const Point gate(2877, 929);
    const Point offsets[] = {{0, 0},    {50, 60},  {70, 60},  {150, 60},
                             {160, 60}, {260, 60}, {270, 60}, {340, 60}};
    std::map<int, Path> lanes;
    for (const Point& offset : offsets)
        lanes[static_cast<int>(lanes.size())] = {Point(4158, 690) + offset, Point(3460, 625) + offset, gate};
    return lanes;
}

void FunBuildController::initPosPath()
{
    layStreets(m_walkingPaths, m_pathDepths);
    layDrillPaths(m_walkingPaths, m_pathDepths);
    m_drillSpots = placesOfDrill();
    m_gateLanes = lanesThroughGate();
}

int FunBuildController::findBdRoPos()
{
    int begun = 0;
    for (const int type : {barracks, stable, archeryRange, siegeWorkshop})
    {
        const int key = getMaxLvBuildByType(type);
        const FunBuildInfo* building = key > 0 ? getFunbuildById_2(key) : nullptr;
        if (!building)
            continue;
        if (building->state != FunBuildInfo::constructing || building->level > 1)
            return 0;
        begun = key;
    }
    if (begun != 0)
        return begun;
    std::set<int> taken;
    for (const auto& [key, building] : GlobalData::shared()->buildingMap)
        taken.insert(building.pos);
    for (const int slot : {11, 6, 7, 8, 9, 10, 12, 13, 14, 15, 16})
        if (!taken.contains(slot))
            return slot;
    return 0;
}
