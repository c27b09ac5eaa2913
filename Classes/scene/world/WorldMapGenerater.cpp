/*
 * Fills the ground and decoration layers of the world map with tile ids and exchanges them with
 * map files. Both layers count from 1 and leave entry 0 unused. The plain map has rows of 1201
 * tiles; the methods for the strip work on rows of 1204, so the same index means a different place
 * before and after widening. Relic, mountains and scattered decoration build on the ground that
 * initMap lays, and outputFile writes WorldMap1.tmx, the file that the strip methods name as their
 * source.
 */
#include "scene/world/WorldMapGenerater.h"

#include "scene/world/MapFile.h"

#include <algorithm>
#include <climits>
#include <cstdlib>

namespace
{
constexpr int side = 1201;
// Three more columns and rows than the plain map; stripRows and stripColumns need one id for each.
constexpr int wideSide = 1204;
constexpr int wideCount = wideSide * wideSide;

// Tile ids
constexpr int firstLandPiece = 5;
constexpr int piecesOfKind = 19;
constexpr int relicCentre = 81;
constexpr int stripRows[] = {92, 84, 88};
constexpr int stripColumns[] = {90, 84, 86};
constexpr int firstStripDecoration = 93;
constexpr int firstMountain = 99; // three of four tiles each
constexpr int firstDecoration = 125;
constexpr int lakeDecoration = 137;

// Counts from 1 along rows of 1204: (0, 0) is 1, (1200, 0) is 1201 and (0, 1) is 1205.
int wideIndex(int x, int y)
{
    return 1 + x + y * wideSide;
}

/** From 0 to 3, with a tenth added to the draw first. */
int drawStretched()
{
    // lrand48 reaches 2147483647, so a tenth more may exceed an int, and casting such a value is
    // undefined. Capped draws, about one in eleven, become INT_MAX and give 3, which makes 3
    // likelier than the others.
    return static_cast<int>(std::min<double>(1.1 * static_cast<double>(lrand48()), INT_MAX)) % 4;
}

/** The first "tile" of a map's first and of its last layer; both null unless the file has both. */
std::pair<MapFile::Element*, MapFile::Element*> firstTiles(const MapFile& file)
{
    if (file.getLayers().empty())
        return {};
    const auto firstTile = [](const MapFile::Element* data)
    { return data ? data->first_node("tile") : nullptr; };
    MapFile::Element* first = firstTile(file.getLayers().front());
    MapFile::Element* last = firstTile(file.getLayers().back());
    if (!first || !last)
        return {};
    return {first, last};
}

// Starts at 1 because entry 0 is unused, and stops when either the tiles or the layer run out.
void writeTiles(MapFile& file, MapFile::Element* tile, const MapGenerater::Layer& layer)
{
    for (size_t index = 1; tile && index < layer.size(); ++index, tile = tile->next_sibling("tile"))
        file.setId(tile, layer[index]);
}

// The file has rows of 1201 and the layer rows of 1204. The file's tile 1201, counted from 0, is
// (0, 1) and goes to entry 1205.
void readTilesWide(const MapFile::Element* tile, MapGenerater::Layer& layer)
{
    for (int i = 0; tile && i < side * side; ++i, tile = tile->next_sibling("tile"))
        layer[wideIndex(i % side, i / side)] = MapFile::getId(tile);
}
} // namespace

WorldMapGenerater* WorldMapGenerater::create()
{
    // One instance lives for the whole run, so the layers keep their contents between calls.
    static auto* instance = new WorldMapGenerater;
    return instance;
}

WorldMapGenerater::WorldMapGenerater() : MapGenerater(side)
{
    base.assign(tileCount() + 1, 1);
    decoration.assign(tileCount() + 1, 0);
}

void WorldMapGenerater::initMap()
{
    base.assign(tileCount() + 1, 0);
    decoration.assign(tileCount() + 1, 0);
    for (int index = 1; index <= tileCount(); ++index)
        base[index] = 1 + draw(plainGrounds);
}

int WorldMapGenerater::firstPieceOf(int kind) const
{
    // Kinds 0 to 3 begin at 5, 24, 43 and 62.
    return firstLandPiece + kind * piecesOfKind;
}

void WorldMapGenerater::decorateLand(int index, int kind, int corners)
{
    // About one in twenty tiles of kind 0 with land at all corners gets the lake.
    if (kind == 0 && corners == allCorners && draw(20) == 0)
        decoration[index] = lakeDecoration;
}

/** Plain ground, and land of the kinds 1 and 2. */
bool WorldMapGenerater::isGoodGround(int index) const
{
    // In ids, the second part is 24 to 61. Kind 0, from 5 to 23, does not count as good ground.
    return base[index] <= plainGrounds || (base[index] >= firstPieceOf(1) && base[index] < firstPieceOf(3));
}

void WorldMapGenerater::addRelic()
{
    addRelicToMap(600, 600, 52, 52, base);
}

void WorldMapGenerater::addRelicToMap(int x, int y, int width, int height, Layer& layer)
{
    constexpr int centreReach = 3;
    std::vector<int> vertices;
    std::vector<int> centre;
    // A width of 52 runs from -26 to 25, so an even size reaches one tile further to the low side.
    for (int across = -width / 2; across < width - width / 2; ++across)
        for (int down = -height / 2; down < height - height / 2; ++down)
        {
            const int index = indexAt(x + across, y + down);
            if (index == 0)
                continue;
            vertices.push_back(index);
            if (std::abs(across) <= centreReach && std::abs(down) <= centreReach)
                centre.push_back(index);
        }
    // The land has to be laid before the centre, whose 7 by 7 tiles are then overwritten with the
    // relic's id.
    addTileFourLand(listedKind, vertices);
    for (const int index : centre)
        layer[index] = relicCentre;
}

void WorldMapGenerater::addMoutains()
{
    // Each spot gets one to four mountains, set two tiles apart because a mountain is two tiles
    // wide and high.
    scatter(5, 6,
            [this](int x, int y)
            {
                addMountain(x, y);
                if (drawsEven())
                    addMountain(x + 2, y);
                if (drawsEven())
                    addMountain(x + 2, y + 2);
                if (drawsEven())
                    addMountain(x, y + 2);
            });
}

void WorldMapGenerater::addMountain(int x, int y)
{
    // A mountain also covers the column and the row before its main tile, so the edge of the map
    // is kept free.
    if (x <= 0 || y <= 0 || x >= side - 1 || y >= side - 1)
        return;
    const int main = indexAt(x, y);
    const int tiles[] = {main, main - 1, main - side - 1, main - side}; // in the order of their pieces
    // One decorated tile is enough to refuse the mountain, while one tile of good ground is enough
    // to allow it.
    if (std::ranges::any_of(tiles, [this](int index) { return decoration[index] != 0; }) ||
        std::ranges::none_of(tiles, [this](int index) { return isGoodGround(index); }))
        return;
    // A draw of 1 gives the pieces 103 to 106: 103 on the main tile, 104 to its left, 105
    // diagonally before it and 106 in the row before.
    int piece = firstMountain + 4 * draw(3);
    for (const int index : tiles)
        decoration[index] = piece++;
}

void WorldMapGenerater::addLandDecoration()
{
    scatter(450, 300,
            [this](int x, int y)
            {
                const int index = indexAt(x, y);
                if (index == 0 || decoration[index] != 0 || !isGoodGround(index))
                    return;
                // One time in four the draw covers ids 125 to 136, otherwise only 125 to 129. The
                // lake, 137, is out of reach here.
                const bool mayBeBig = draw(4) == 3;
                decoration[index] = firstDecoration + draw(mayBeBig ? 12 : 5);
            });
}

void WorldMapGenerater::outputFile()
{
    // 1201xml.tmx is the template; the result is saved under another name, so the template stays
    // as it was. Without tiles in both layers nothing is written.
    MapFile file(folder + "1201xml.tmx");
    const auto [first, last] = firstTiles(file);
    if (!first)
        return;
    writeTiles(file, first, base);
    writeTiles(file, last, decoration);
    file.save(folder + "WorldMap1.tmx");
}

// With the strip

void WorldMapGenerater::widen()
{
    // Old entries keep their index and are not rearranged, so a layer with rows of 1201 must be
    // replaced, as intMapByFile does, before wide indices mean anything.
    base.resize(wideCount + 1, 1);
    decoration.resize(wideCount + 1, 0);
}

void WorldMapGenerater::intMapByFile()
{
    // Emptying both layers first makes widen fill them throughout with ground 1 and no decoration.
    // These values remain in the strip, and everywhere if the file has no tiles.
    base.clear();
    decoration.clear();
    widen();
    const MapFile file(folder + "WorldMap.tmx");
    const auto [first, last] = firstTiles(file);
    readTilesWide(first, base);
    readTilesWide(last, decoration);
}

void WorldMapGenerater::addLinkArea()
{
    widen();
    const auto lay = [this](int x, int y, int id)
    {
        base[wideIndex(x, y)] = id;
        decoration[wideIndex(x, y)] = 0;
    };
    for (int y = side; y < wideSide; ++y)
        for (int x = 0; x < wideSide; ++x)
            lay(x, y, stripRows[y - side]);
    // The columns come second and win in the corner where both strips meet: (1202, 1201) first
    // gets 92 from the rows, then 84 from the columns.
    for (int x = side; x < wideSide; ++x)
        for (int y = 0; y < wideSide; ++y)
            lay(x, y, stripColumns[x - side]);
}

void WorldMapGenerater::outPut()
{
    appendLayers("WorldMap1.tmx", &base, &decoration, "WorldMap2.tmx");
}

void WorldMapGenerater::removeAll1201()
{
    widen();
    for (int i = 0; i < wideCount; ++i)
    {
        const bool isStrip = i % wideSide >= side || i / wideSide >= side;
        // Clears the decoration everywhere, inside the old map too; about a quarter of the strip's
        // tiles then get a new one.
        decoration[i + 1] = 0;
        if (!isStrip || draw(4) != 0)
            continue;
        const int look = drawStretched();
        // A first draw of 0 or 1 gives 93 or 94. With 2 or 3 a second draw picks from 95 to 98, so
        // the ids end just before the mountains at 99.
        decoration[i + 1] = firstStripDecoration + (look < 2 ? look : 2 + drawStretched());
    }
    // Passes no ground layer, only the decoration.
    appendLayers("WorldMap1.tmx", nullptr, &decoration, "WorldMap2.tmx");
}
