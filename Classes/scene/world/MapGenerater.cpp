/*
 * Grows land as blobs of vertices and turns them into tile ids. Scattered starting places each
 * grow a blob into a shared set; then each vertex marks a corner on four tiles, and a tile's
 * marked corners pick its piece. Subclasses supply the first piece of a kind and may decorate the
 * tile. The base layer must be filled before land grows, with slot 0 unused, because growth reads
 * the ids around a vertex.
 */
#include "scene/world/MapGenerater.h"

#include "scene/world/MapFile.h"
#include "scene/world/TiledFourCell.h"

#include <algorithm>
#include <cstdlib>
#include <map>

namespace
{
constexpr int blockSide = 60;

/** The straight shores have a second piece each, from 16 on. */
constexpr int shores[] = {3, 5, 10, 12};
constexpr int firstVariant = 16;
} // namespace

std::string MapGenerater::folder;

int MapGenerater::draw(int count)
{
    // The count must be above 0, as it is the divisor.
    return static_cast<int>(lrand48() % count);
}

Point MapGenerater::getPointByIndex(unsigned index) const
{
    if (index == 0 || index > static_cast<unsigned>(tileCount()))
        return {1, 1};
    // On a map with a side of 100, index 1 is (0, 0) and index 101 is (0, 1).
    return {static_cast<float>((index - 1) % m_side), static_cast<float>((index - 1) / m_side)};
}

int MapGenerater::getIndexByPoint(const Point& point) const
{
    return indexAt(static_cast<int>(point.x), static_cast<int>(point.y));
}

int MapGenerater::indexAt(int x, int y) const
{
    return x < 0 || y < 0 || x >= m_side || y >= m_side ? 0 : 1 + x + y * m_side;
}

void MapGenerater::scatter(int least, int spread, const std::function<void(int, int)>& place) const
{
    for (int top = 1; top < m_side; top += blockSide)
        for (int left = 1; left < m_side; left += blockSide)
            for (int count = least + draw(spread); count > 0; --count)
            {
                // Blocks start at 1, so one at the far edge can yield places off the map, and the
                // callback must cope with them. Drawing x and y in separate statements fixes the
                // order of the two draws.
                const int x = left + draw(blockSide);
                const int y = top + draw(blockSide);
                place(x, y);
            }
}

void MapGenerater::addTileFourLand(int kind, const std::vector<int>& listed)
{
    std::set<int> vertices;
    if (kind == listedKind)
        vertices.insert(listed.begin(), listed.end());
    else
        scatter(5, 6, [&](int x, int y) { addTileFourCells(x, y, 3 + draw(47), vertices, kind); });

    std::map<int, TiledFourCell> cells;
    for (const int vertex : vertices)
    {
        // Each corner has its own bit. Land at vertices a and a + 1 gives tile a + 1 both 8 and 4,
        // so 12: a straight shore with land along its bottom.
        cells[vertex].setiRightBottom(4);
        cells[vertex + 1].setiLeftBottom(8);
        cells[vertex + m_side].setiRightTop(1);
        cells[vertex + m_side + 1].setiLeftTop(2);
    }
    for (const auto& [index, cell] : cells)
    {
        // Listed vertices haven't passed canGrow, so their tiles may lie off the map.
        if (index < 1 || index > tileCount() || index >= std::ssize(base))
            continue;
        const int corners = cell.getiTotalNum();
        const int* shore = std::ranges::find(shores, corners);
        const bool isVariant = shore != std::end(shores) && drawsEven();
        // With a first piece of 21, corners 12 give 20 + 12 = 32, or 20 + 16 + 3 = 39 for the
        // second piece, as 12 is at position 3 in the shores.
        base[index] =
            firstPieceOf(kind) - 1 + (isVariant ? firstVariant + static_cast<int>(shore - shores) : corners);
        decorateLand(index, kind, corners);
    }
}

void MapGenerater::addTileFourCells(int x, int y, int size, std::set<int>& vertices, int /*kind*/)
{
    std::set<int> blob;
    std::vector<int> frontier;
    const auto admit = [&](int vertex)
    {
        if (canGrow(vertex, blob, vertices))
            frontier.push_back(vertex);
    };
    admit(indexAt(x, y));
    // A vertex can wait in the frontier twice, once for each neighbour that led to it. Picking it
    // again uses up a step without enlarging the blob. A start off the map has index 0, which
    // canGrow refuses, so nothing grows.
    for (int step = 0; step < size && !frontier.empty(); ++step)
    {
        const auto picked = frontier.begin() + draw(static_cast<int>(frontier.size()));
        const int vertex = *picked;
        blob.insert(vertex);
        frontier.erase(picked);
        for (const int neighbour : {vertex - 1, vertex + 1, vertex - m_side, vertex + m_side})
            admit(neighbour);
    }
    // Merged only now, because canGrow keeps away from whatever is in this set and the blob would
    // block its own growth.
    vertices.merge(blob);
}

bool MapGenerater::canGrow(int vertex, const std::set<int>& blob, const std::set<int>& earlier) const
{
    const int x = (vertex - 1) % m_side;
    const int y = (vertex - 1) / m_side;
    // Staying one off the border keeps the nine indexes read below on the map, and the size check
    // keeps them inside the base layer.
    if (x < 1 || y < 1 || x >= m_side - 1 || y >= m_side - 1 || std::ssize(base) <= tileCount() ||
        blob.contains(vertex))
        return false;
    for (const int row : {vertex - m_side, vertex, vertex + m_side})
        for (const int near : {row - 1, row, row + 1})
            if (earlier.contains(near) || base[near] > plainGrounds)
                return false;
    return true;
}

void MapGenerater::appendLayers(const std::string& templateFile, const Layer* first, const Layer* second,
                                const std::string& resultFile)
{
    MapFile file(folder + templateFile);
    const Layer* const added[] = {first, second};
    for (size_t i = 0; i < std::size(added); ++i)
    {
        if (!added[i])
            continue;
        // Returns before saving, so a template without the needed layer leaves the result file
        // untouched.
        if (i >= file.getLayers().size() || !file.getLayers()[i])
            return;
        for (size_t index = 1; index < added[i]->size(); ++index)
            file.addTile(file.getLayers()[i], (*added[i])[index]);
    }
    file.save(folder + resultFile);
}
