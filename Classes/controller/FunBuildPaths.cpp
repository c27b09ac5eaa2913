#include "controller/FunBuildController.h"

#include "model/GlobalData.h"

#include <cmath>
#include <set>

// Where soldiers walk and stand in the city, in its own coordinates.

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
    paths[6] = {{560, 720}, {650, 650}, {720, 570}};
    paths[7] = Path{{450, 1290}, {490, 1210}, {670, 1120}} + exit;
    paths[8] = {{440, 970}, {540, 920}, {320, 900}, {220, 790}};
    paths[14] = Path{{1830, 1500}, {1700, 1470}, {1560, 1420}} + street;
    paths[15] = Path{{2080, 1640}, {1930, 1560}, {1750, 1480}, {1560, 1420}} + street;
    paths[16] = Path{{2330, 1760}, {2200, 1700}, {2000, 1600}, {1780, 1490}, {1560, 1420}} + street;

    // Behind the houses until the exit is in sight.
    depths[6] = depths[8] = {900};
    for (const auto& [slot, depth] :
         {std::pair(7, 600), std::pair(14, 400), std::pair(15, 400), std::pair(16, 400)})
    {
        depths[slot].assign(paths[slot].size() - exit.size(), depth);
        depths[slot].push_back(900);
    }
}

/** From the barracks to each drill ground, over the eastern or the western crossing. */
static void layDrillPaths(std::map<int, Path>& paths, std::map<int, std::vector<int>>& depths)
{
    const Path east{{2633, 1700}};
    const Path west{{2260, 1518}};
    constexpr int easternGround = 1;
    constexpr int farGround = 4;
    const Path grounds[FunBuildController::drillGroundCount] = {
        {{2380, 1380}, {2431, 1277}, {2666, 1080}},
        {{2972, 1858}, {2934, 1945}, {3098, 2035}, {3394, 1993}, {3685, 1969}, {3704, 1840}},
        {{2180, 1280}, {2072, 943}, {1919, 856}},
        {{2180, 1280}, {1860, 1130}, {1620, 1140}, {1458, 1054}},
        {{1980, 1400}, {1450, 1380}, {1310, 1380}, {970, 1210}, {720, 1400}, {587, 1517}}};
    const struct
    {
        int slot;
        Point door;
        bool isEastern;
        int depth;
    } barracks[] = {{9, {2815, 1621}, true, 100},
                    {10, {2520, 1800}, true, 100},
                    {11, {2380, 1640}, false, 200},
                    {12, {2060, 1660}, false, 300},
                    {13, {1900, 1480}, false, 300}};
    for (const auto& [slot, door, isEastern, depth] : barracks)
    {
        for (int ground = 0; ground < FunBuildController::drillGroundCount; ++ground)
        {
            Path path = Path{door} + (isEastern ? east : west);
            if (isEastern != (ground == easternGround))
                path = path + (isEastern ? west : east);
            paths[slot + 10 * ground] = path + grounds[ground];
        }
        depths[slot] = {depth, depth, 100};
    }
    // Its soldiers stay on this side of the far ground.
    Path& nearest = paths[13 + 10 * farGround];
    nearest.resize(nearest.size() - 2);
    nearest.emplace_back(628, 1225);
}

/** Three rows of three places on each ground, row by row over all grounds. */
static Path placesOfDrill()
{
    const Point firsts[FunBuildController::drillGroundCount] = {
        {2471, 1000}, {3509, 1760}, {1724, 776}, {1263, 974}, {392, 1437}};
    Path places;
    for (int row = 0; row < 3; ++row)
        for (const Point& first : firsts)
            for (int place = 0; place < 3; ++place)
                places.emplace_back(first.x + static_cast<float>(124 * place + 140 * row),
                                    std::round(first.y + 64.5f * static_cast<float>(place) -
                                               67.4f * static_cast<float>(row)));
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
