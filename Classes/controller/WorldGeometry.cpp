/*
 * Turns tile indexes into points and back, measures the gap between objects of different sizes,
 * and places kingdoms around the one being shown. Tile indexes run row by row from 1, and 0 stands
 * for a point off the map. enterMap has to set the current size first, because tile methods that
 * are given a width of -1 fall back on it. Kingdoms are looked up in the "serverpos" table, by id
 * or by cell, and differences between cells become isometric view positions. Those positions also
 * need the centre that initServerMapPos works out.
 */
#include "controller/WorldController.h"

#include "Ext/CCRapidXMLParser.h"
#include "Ext/Everyday.h"
#include "controller/LocalController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "model/GlobalData.h"

#include <algorithm>
#include <cmath>

// How tiles are numbered, how far things are apart, and where the kingdoms lie.

namespace
{
constexpr int blocksInView = 3;
constexpr int blockMargin = 3; // tiles between two kingdoms
constexpr Size mapSize = WorldController::tileSize * WorldController::kingdomSide;
// The margin belongs to the block, so kingdoms spaced by blockSize keep three tiles between them,
// while mapSize spacing puts them edge to edge.
constexpr Size blockSize = WorldController::tileSize * (WorldController::kingdomSide + blockMargin);

// The order matters: getChangePointByTypeNum counts these steps from 1, and getRoundServer walks
// them in a circle from a fixed entry.
constexpr Point neighbourSteps[] = {{0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}, {-1, 0}, {-1, 1}};
constexpr int neighbourCount = std::size(neighbourSteps);

void resolveSize(int& width, int& height)
{
    // Only the width is tested. A width of -1 replaces both values, so a height passed along with
    // it is lost.
    if (width != -1)
        return;
    width = WorldController::getInstance()->mapWidth;
    height = WorldController::getInstance()->mapHeight;
}

MapType resolve(MapType type)
{
    return type == MapType::none ? WorldController::getMapTypeByDefault() : type;
}

std::vector<Point> tilesOf(const Point& main, bool isFour, bool isThrone)
{
    // The main tile is the highest corner of a 2 x 2 object, which reaches one tile back on both
    // axes, but the middle of the 3 x 3 throne. If both flags are set, the throne's shape wins.
    const int before = isFour || isThrone ? 1 : 0;
    const int after = isThrone ? 1 : 0;
    std::vector<Point> tiles;
    for (int x = -before; x <= after; x++)
        for (int y = -before; y <= after; y++)
            tiles.push_back(main + Point(static_cast<float>(x), static_cast<float>(y)));
    return tiles;
}

Point cellOf(const ValueDict* kingdom)
{
    return {static_cast<float>(kingdom->getInt("X")), static_cast<float>(kingdom->getInt("Y"))};
}

Point toViewUnits(const Point& cells, const Size& cellSize)
{
    // A step along x moves half a cell in width and half in height; a step along y moves the same
    // height but the opposite width. So (1, 1) ends straight above or below the start, one full
    // cell height away.
    return {(cells.x - cells.y) * cellSize.width / 2, (cells.x + cells.y) * cellSize.height / 2};
}
} // namespace

// Maps

MapType WorldController::getMapTypeByDefault()
{
    return GlobalData::shared()->crossKingdomFight ? MapType::serverFight : MapType::normal;
}

void WorldController::enterMap(MapType type)
{
    enterMap(type, getMapXByType(type), getMapYByType(type));
}

void WorldController::enterMap(MapType type, int width, int height)
{
    // The type is resolved before it is stored, so currentMapType never holds none and can be
    // compared directly.
    currentMapType = resolve(type);
    isNormalMap = currentMapType == MapType::normal;
    mapWidth = width;
    mapHeight = height;
    tileCount = width * height;
    mapViewWidth = static_cast<int>(static_cast<float>(width) * tileSize.width);
    mapViewHeight = static_cast<int>(static_cast<float>(height) * tileSize.height);
}

int WorldController::getMapXByType(MapType type)
{
    const bool isFight = resolve(type) == MapType::serverFight;
    return isFight ? GlobalData::shared()->worldConfig.crossServerWorldRows : kingdomSide;
}

int WorldController::getMapYByType(MapType type)
{
    return getMapXByType(type); // all maps are square
}

// Tiles

int WorldController::getIndexByPoint(const Point& point, int width, int height)
{
    // Expects whole coordinates, since y is multiplied by the width before it is cut. On a map 10
    // wide, tile (3, 2) becomes 3 + 20 + 1 = 24.
    resolveSize(width, height);
    const auto columns = static_cast<float>(width);
    const Rect map(0, 0, columns - 1, static_cast<float>(height) - 1);
    if (!map.containsPoint(point))
        return 0;
    return static_cast<int>(point.x) + static_cast<int>(point.y * columns) + 1;
}

Point WorldController::getPointByIndex(unsigned index, int width, int height)
{
    resolveSize(width, height);
    const auto columns = static_cast<unsigned>(width);
    // Index 0 and indexes past the last tile give (1, 1), which is also a real tile, so the result
    // doesn't reveal a bad index. On a map 10 wide, 24 gives 23 % 10 = 3 and 23 / 10 = 2.
    if (index == 0 || index > columns * static_cast<unsigned>(height))
        return {1, 1};
    return {static_cast<float>((index - 1) % columns), static_cast<float>((index - 1) / columns)};
}

Point WorldController::getPointByMapTypeAndIndex(unsigned index, MapType type)
{
    // Only the battlefield is read with its own size. For every other type, none included, the
    // size of the current map applies.
    if (type == MapType::serverFight)
        return getPointByIndex(index, getMapXByType(type), getMapYByType(type));
    return getPointByIndex(index);
}

bool WorldController::isInMap(int x, int y, int width, int height)
{
    resolveSize(width, height);
    return x >= 0 && x < width && y >= 0 && y < height;
}

bool WorldController::isInMap(const Point& point, int width, int height)
{
    return isInMap(static_cast<int>(point.x), static_cast<int>(point.y), width, height);
}

bool WorldController::isInCentreZone(const Point& point)
{
    // Tiles exactly at reach still count as inside, in line with isOnZoneBorder. The comparison
    // also takes fractions, which the march times need for the middle of a leg.
    constexpr int reach = centreZoneSide / 2;
    return std::abs(point.x - centreTile.x) <= reach && std::abs(point.y - centreTile.y) <= reach;
}

std::vector<int> WorldController::getCitySurroundIndex(int index) const
{
    const Point tile = getPointByIndex(index);
    const auto x = static_cast<int>(tile.x);
    const auto y = static_cast<int>(tile.y);
    std::vector<int> neighbours;
    // Each test keeps the index from running over an edge; without those on x, a step sideways
    // would land in the next or previous row. On a 10 x 10 map, index 1 has only the neighbours 11
    // and 2.
    if (y < mapHeight - 1)
        neighbours.push_back(index + mapWidth);
    if (y > 0)
        neighbours.push_back(index - mapWidth);
    if (x > 0)
        neighbours.push_back(index - 1);
    if (x < mapWidth - 1)
        neighbours.push_back(index + 1);
    return neighbours;
}

// The throne is not among these, because its 3 x 3 shape is passed on by a flag of its own.
bool WorldController::isFourGrid(WorldCityType type)
{
    using enum WorldCityType;
    constexpr WorldCityType large[] = {city, monsterCamp, trebuchet, fortress, boss, superMine, warehouse};
    return std::ranges::count(large, type) > 0;
}

// Distances

double WorldController::getDistance(const Point& a, const Point& b, bool aIsFour, bool bIsFour,
                                    bool bIsThrone)
{
    // Takes the nearest pair of tiles, not the main tiles. Two 2 x 2 objects at (10, 10) and (7,
    // 10) cover x 9 to 10 and 6 to 7, so they are 2 apart and not 3.
    float least = a.distance(b);
    const std::vector<Point> targets = tilesOf(b, bIsFour, bIsThrone);
    for (const Point& from : tilesOf(a, aIsFour, false))
        for (const Point& to : targets)
            least = std::min(least, from.distance(to));
    return least;
}

double WorldController::getDistance(const Point& point, bool isFour, bool isThrone) const
{
    // The own city is always measured as a 2 x 2 object.
    return getDistance(selfCityPoint, point, true, isFour, isThrone);
}

double WorldController::getDistance(const WorldCityInfo& a, const WorldCityInfo& b)
{
    // Only b can be measured as a throne, so the order of the arguments matters.
    return getDistance(getPointByIndex(a.getMainIndex()), getPointByIndex(b.getMainIndex()),
                       a.parentCityIndex != -1, b.parentCityIndex != -1, b.cityType == WorldCityType::throne);
}

double WorldController::getDistance(const WorldCityInfo& tile) const
{
    return getDistance(getPointByIndex(tile.getMainIndex()), tile.parentCityIndex != -1,
                       tile.cityType == WorldCityType::throne);
}

// Kingdoms

void WorldController::initServerMapPos()
{
    serverGridColumns = blocksInView;
    serverGridRows = blocksInView;
    serverMapWidth = serverGridColumns * static_cast<int>(blockSize.width);
    serverMapHeight = serverGridRows * static_cast<int>(blockSize.height);
    serverMapOrigin = {};
    serverMapCenter = Point(static_cast<float>(serverMapWidth), static_cast<float>(serverMapHeight)) / 2;
    LOG_INFO("serverMapWidth:%d serverMapHeight:%d", serverMapWidth, serverMapHeight);
    LOG_INFO("centerPoint x:%f y:%f", serverMapCenter.x, serverMapCenter.y);
}

bool WorldController::isInSelfServer(int serverId)
{
    return serverId == player().serverId;
}

// Returns (0, 0) when the kingdom isn't found, which callers can't tell from a real cell with
// these coordinates.
Point WorldController::getServerPosById(int serverId)
{
    const ValueDict* table = LocalController::shared()->DBXMLManager()->getGroupByKey("serverpos");
    if (const ValueDict* kingdom = table->getDict(std::to_string(serverId)))
        return cellOf(kingdom);
    if (GlobalData::shared()->crossKingdomFight && isInSelfServer(serverId))
        return {}; // the battlefield lies beside no kingdom
    if (table->count() == 0)
        LOG_HERE("error: no groupId  named serverpos");
    else
        LOG_WARN("error: no serverId: %d", serverId);
    return {};
}

int WorldController::getServerIdByServerPoint(const Point& cell)
{
    int id = 0;
    // Runs through the whole table, so the last row wins if two share a cell. The id stays 0 when
    // no row matches.
    for (const ValueDict* kingdom : rowsOf("serverpos"))
        if (cellOf(kingdom) == cell)
            id = kingdom->getInt("id");
    return id;
}

Point WorldController::getChangePointByTypeNum(int direction)
{
    return direction >= 1 && direction <= neighbourCount ? neighbourSteps[direction - 1] : Point();
}

int WorldController::getRoundServer(int serverId, int slot)
{
    constexpr int firstSlot = 6; // among the steps
    if (slot < 0 || slot >= neighbourCount)
        return 0;
    // Slot 0 is the step (-1, 0), and the circle closes over the end of the array: slot 3 gives (6
    // + 3) % 8 = 1, the step (1, 1).
    const Point step = neighbourSteps[(firstSlot + slot) % neighbourCount];
    return getServerIdByServerPoint(getServerPosById(serverId) + step);
}

Point WorldController::getServerViewPosByPos(const Point& cell) const
{
    if (currentMapType == MapType::serverFight)
        return {};
    constexpr float inset = blockMargin * tileSize.width / 2;
    // Measured from the kingdom being shown, not from the player's own, so the shown one lands in
    // the middle of the server map.
    const Point fromShown = cell - getServerPosById(player().currentServerId);
    const Point middle = serverMapCenter + toViewUnits(fromShown, blockSize);
    // Goes from the middle of the block to its corner, then inwards by one and a half tile widths
    // on both axes.
    return middle - Point(blockSize.width, blockSize.height) / 2 + Point(inset, inset);
}

Point WorldController::getChangeViewPosByServerPos(const Point& offset, bool wide) const
{
    if (currentMapType == MapType::serverFight)
        return {};
    return toViewUnits(offset, wide ? blockSize : mapSize);
}
