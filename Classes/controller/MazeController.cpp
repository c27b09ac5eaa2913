/*
 * Makes the random island and chooses the tiles for its flags. The number of attacks decides the
 * cycle; when that changes, a bare band is laid out, a blob of cells grows inside it, and the blob
 * is turned into tile pictures by looking at the four cells round each tile. The steps share
 * m_cellStates, so resetMap has to run before the growing.
 */
#include "controller/MazeController.h"

#include "controller/WorldController.h"
#include "model/GlobalData.h"

#include <algorithm>
#include <set>
#include <vector>

namespace
{
constexpr int columns = 100;
constexpr int middle = 50;
// Upper limit for the cells of a blob, as a step adds one cell at most.
constexpr int growingSteps = 30;
constexpr Size halfTile = {68, 34};

/** A tile lies on the corner of four cells; its picture is the sum of its quarters that are land. */
enum Quarter
{
    // Single bits, so that quarters can be joined with |. Land in both upper quarters is 1 + 2 =
    // 3, in both lower ones 4 + 8 = 12.
    rightTop = 1,
    leftTop = 2,
    rightBottom = 4,
    leftBottom = 8,
    allQuarters = 15
};

int attackCount()
{
    return WorldController::getInstance()->detailEntries->count();
}

// The bound must be above 0; thinOut and addTileFourCells use the result as a position in a list
// of that length.
int randomBelow(size_t bound)
{
    return GlobalData::shared()->getRand(0, static_cast<int>(bound));
}

/** Straight shores have a second picture. */
int choosePicture(int quarters)
{
    static const std::map<int, int> variants = {{3, 16}, {5, 17}, {10, 18}, {12, 19}};
    const auto variant = variants.find(quarters);
    return variant != variants.end() && randomBelow(2) == 0 ? variant->second : quarters;
}

// Drops tiles at random instead of cutting off the end, as the lists are sorted by index and the
// flags would otherwise crowd at the low indexes.
void thinOut(std::vector<int>& tiles)
{
    while (tiles.size() > MazeController::slotsPerCycle)
        tiles.erase(tiles.begin() + randomBelow(tiles.size()));
}
} // namespace

MazeController* MazeController::getInstance()
{
    static auto* instance = new MazeController();
    return instance;
}

void MazeController::generateNewMaze()
{
    // Whole division: 0 to 4 attacks are cycle 1, 5 to 9 cycle 2. As m_mazeCycle starts at -1, the
    // first call makes an island in any case. Within a cycle the open slot isn't renewed here;
    // resetOpenIdx does that.
    const int cycle = attackCount() / slotsPerCycle + 1;
    if (cycle == m_mazeCycle)
        return;
    m_mazeCycle = cycle;
    resetOpenIdx();
    // A small island may fill fewer than five slots, and old entries would then survive.
    m_openSlots.clear();
    resetMap();
    addTileFourLand();
}

void MazeController::resetOpenIdx()
{
    // With 7 attacks, 7 % 5 + 1 = 3: two flags of this cycle are taken, the third slot is next.
    m_openIdx = attackCount() % slotsPerCycle + 1;
}

int MazeController::getIndexByPos(const Point& point)
{
    // Column 50 in row 50 gives 50 + 5000 + 1 = 5051.
    return static_cast<int>(point.x + point.y * columns + 1);
}

Point MazeController::getPosByIndex(int index)
{
    if (index == 0)
        return {-1, -1};
    // Back to counting from 0: 5051 becomes 5050, which is row 50, column 50. Index 0 had to be
    // sorted out before, as it would wrap round here.
    const unsigned place = static_cast<unsigned>(index) - 1;
    const unsigned row = place / columns;
    return {static_cast<float>(place % columns), static_cast<float>(row)};
}

Point MazeController::getRealPosByIndex(int index)
{
    const Point way = getPosByIndex(index) - Point(middle, middle);
    // Turns the grid into a diamond view: the middle lies at (0, 0), and one column further is 68
    // to the right and 34 down.
    return {(way.x - way.y) * halfTile.width, -(way.x + way.y) * halfTile.height};
}

void MazeController::resetMap()
{
    // A band along the grid's diagonal, which stands upright on the screen; it widens over its first columns.
    constexpr int bandColumns = 10;
    constexpr int wideningColumns = 3;
    m_cellStates.clear();
    for (int column = 0; column < bandColumns; ++column)
    {
        const int x = middle - bandColumns / 2 + column;
        // The columns x = 45, 46 and 47 get 2, 4 and 6 cells, from y = 46, 45 and 44. From x = 48
        // on there are 6 cells, starting one lower each time. Cell (50, 50), where the blob
        // begins, is inside.
        const int firstY = column < wideningColumns ? 46 - column : 42 + column;
        const int cells = 2 * std::min(column + 1, wideningColumns);
        for (int y = firstY; y < firstY + cells; ++y)
            m_cellStates[getIndexByPos(Point(x, y))] = 0;
    }
}

void MazeController::addTileFourCells(int x, int y, int steps, std::map<int, int>& cells)
{
    std::set<int> visited;
    std::vector<int> frontier; // a cell with more visited neighbours is in it more often
    const auto offer = [&](int index)
    {
        // Only indexes already in m_cellStates can be land, which keeps the blob within the band.
        if (!visited.contains(index) && m_cellStates.contains(index))
            frontier.push_back(index);
    };
    offer(getIndexByPos(Point(x, y)));
    // A cell drawn a second time uses up a step without adding land, so the blob may stay smaller
    // than `steps`.
    for (int step = 0; step < steps && !frontier.empty(); ++step)
    {
        const auto drawn = frontier.begin() + randomBelow(frontier.size());
        const int index = *drawn;
        visited.insert(index);
        frontier.erase(drawn);
        for (const int neighbour : {index - 1, index + 1, index - columns, index + columns})
            offer(neighbour);
    }
    for (const int index : visited)
        cells[index] = 1;
}

void MazeController::addTileFourLand()
{
    std::map<int, int> cells;
    addTileFourCells(middle, middle, growingSteps, cells);

    std::map<int, int> quartersByTile;
    const auto addLand = [&quartersByTile](int tile, Quarter quarter)
    {
        if (tile >= 0 && tile <= WorldController::getInstance()->tileCount)
            quartersByTile[tile] |= quarter;
    };
    for (const auto& [cell, unused] : cells)
    {
        // A cell has the index of the tile at its left top corner. Cells 5051 and 5052 both touch
        // tile 5052, giving it 8 + 4 = 12, a straight shore.
        addLand(cell, rightBottom);
        addLand(cell + 1, leftBottom);
        addLand(cell + columns, rightTop);
        addLand(cell + columns + 1, leftTop);
    }

    std::vector<int> inland;
    std::vector<int> shore;
    for (const auto& [tile, quarters] : quartersByTile)
    {
        m_cellStates[tile] = choosePicture(quarters);
        (quarters == allQuarters ? inland : shore).push_back(tile);
    }
    thinOut(inland);
    thinOut(shore);
    for (int slot = 0; slot < slotsPerCycle; ++slot)
    {
        // Flags prefer tiles that are land all round. With three inland tiles, slots 4 and 5 come
        // from the shore, if it has that many; otherwise they get no entry.
        if (slot < std::ssize(inland))
            m_openSlots[slot + 1] = inland[slot];
        else if (slot < std::ssize(shore))
            m_openSlots[slot + 1] = shore[slot];
    }
}
