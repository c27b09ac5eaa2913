/*
 * Lays out the tiles around a cell as textured quads, patches single ones and draws them in
 * batches by tile set. `setupTilesByCoordinate` fills three lists of equal length, so that one
 * index gives a quad, the key of its cell and its tile set. Tiles come from `wrappedGIDAt`, where
 * changed cells win over those of the file; `setTileGID` and `revertTileGID` alter that table and
 * then have the one quad rewritten.
 */
#include "engine/tilemap/TileLayer.h"

#include "engine/base/Log.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Texture.h"
#include "engine/tilemap/TileSet.h"

#include <algorithm>

// The window is a band along the map's diagonal: this many cells wide and long.
static constexpr int shortSide = 11;
static constexpr int longSide = 26;
static constexpr size_t usualQuads = 448;

// `m_cells` refers into the file that `m_file` keeps alive, so `m_file` has to be set up first.
// The wrap size is one number for both columns and rows; 0 turns wrapping off.
TileLayer::TileLayer(std::shared_ptr<const TileMapFile> file, size_t number,
                     const std::vector<Ref<TileSet>>& sets, int wrapSize)
    : m_file(std::move(file)), m_cells(m_file->layers[number]), m_tileSets(sets),
      m_tileSize(m_file->tileSize), m_wrapSize(wrapSize < 0 ? m_cells.width : wrapSize)
{
    const auto first =
        std::find_if(m_cells.gids.begin(), m_cells.gids.end(), [](uint16_t gid) { return gid; });
    if (first != m_cells.gids.end())
        m_tileSet = tileSetOf(*first);
    if (!m_tileSet && !m_tileSets.empty())
        m_tileSet = m_tileSets.front();
    setVisible(m_cells.visible);
    m_quads.reserve(usualQuads);
}

TileLayer::~TileLayer() = default;

TileSet* TileLayer::tileSetOf(int gid) const
{
    // Needs the sets in rising order of first id. With sets from 1 and 101, tile 100 is of the
    // first and 101 of the second; 0 comes before both and gives null.
    const auto next = std::find_if(m_tileSets.begin(), m_tileSets.end(),
                                   [gid](const TileSet* set) { return set->firstGID > gid; });
    return next == m_tileSets.begin() ? nullptr : (next - 1)->getObject();
}

int TileLayer::tileGIDAt(const Point& cell) const
{
    // Negated as a whole so that NaN counts as outside too.
    if (!(cell.x >= 0 && cell.y >= 0 && cell.x < static_cast<float>(m_cells.width) &&
          cell.y < static_cast<float>(m_cells.height)))
        return 0;
    return m_cells
        .gids[static_cast<size_t>(static_cast<int>(cell.x) + static_cast<int>(cell.y) * m_cells.width)];
}

int TileLayer::wrappedGIDAt(int x, int y) const
{
    if (!m_changed.empty())
    {
        if (const auto changed = m_changed.find(keyOf(x, y)); changed != m_changed.end())
            return changed->second;
    }
    if (m_wrapSize > 0 && (x < 0 || y < 0 || x >= m_wrapSize || y >= m_wrapSize))
    {
        // The remainder of a negative number is not positive: with a wrap size of 100, -1 stays -1
        // and only the sum brings it to 99.
        x = (x % m_wrapSize + m_wrapSize) % m_wrapSize;
        y = (y % m_wrapSize + m_wrapSize) % m_wrapSize;
    }
    return tileGIDAt(Point(static_cast<float>(x), static_cast<float>(y)));
}

Quad TileLayer::quadFor(int gid, int x, int y) const
{
    const TileSet* const set = tileSetOf(gid);
    const Rect rect = set ? set->rectForGID(gid) : Rect();
    if (rect.size == Size())
        return {};
    const auto wide = static_cast<float>(set->getTexture()->getPixelsWide());
    const auto high = static_cast<float>(set->getTexture()->getPixelsHigh());
    // In a map of 100 by 100 tiles of 64 by 32, cell 0, 0 has its lower left at 3168, 3168 before
    // the origin is added, so its top touches the map's at 3200.
    const float left = m_tileSize.width / 2 * static_cast<float>(m_cells.width + x - y - 1) + m_origin.x;
    const float bottom =
        m_tileSize.height / 2 * static_cast<float>(m_cells.height * 2 - x - y - 2) + m_origin.y;
    const auto corner = [&](float right, float top)
    {
        return Vertex{left + right * rect.size.width,
                      bottom + top * rect.size.height,
                      0,
                      {},
                      (rect.minX() + right * rect.size.width) / wide,
                      (rect.maxY() - top * rect.size.height) / high};
    };
    return {corner(0, 1), corner(0, 0), corner(1, 1), corner(1, 0)};
}

void TileLayer::setupTilesByCoordinate(const Point& centre, const Point& origin)
{
    LOG_INFO("laying out \"%s\" around %.0f, %.0f", m_cells.name.c_str(), centre.x, centre.y);
    m_origin = origin;
    m_quads.clear();
    m_keys.clear();
    m_sets.clear();
    constexpr int half = shortSide / 2 + longSide / 2;
    constexpr int shift = longSide / 2 - shortSide / 2;
    // Far outside there is nothing, and numbers stay small.
    const auto column = static_cast<int>(std::clamp(centre.x, -1e5f, 1e5f));
    const auto row = static_cast<int>(std::clamp(centre.y, -1e5f, 1e5f));
    for (int i = 0; i < half * 2; ++i)
    {
        // Columns first grow by two rows each, then shift by one row, then shrink. Around 50, 50
        // the first is column 32 with rows 41 and 42, the twelfth is column 43 with rows 32 to 53,
        // and the last is column 67 with rows 56 to 59.
        const int first = i < shortSide ? row - shift - 1 - i : row + i - half - shortSide;
        const int rows = i < shortSide ? 2 * (i + 1) : i < longSide ? 2 * shortSide : 2 * (half * 2 + 1 - i);
        addColumn(column - half + i, first, rows);
    }
    markChanged();
}

void TileLayer::addColumn(int x, int firstRow, int rows)
{
    for (int y = firstRow; y < firstRow + rows; ++y)
    {
        const int gid = wrappedGIDAt(x, y);
        if (!gid)
            continue;
        m_quads.push_back(quadFor(gid, x, y));
        m_keys.push_back(keyOf(x, y));
        m_sets.push_back(tileSetOf(gid));
    }
}

void TileLayer::setTileGID(int gid, const Point& cell)
{
    const int x = static_cast<int>(cell.x);
    const int y = static_cast<int>(cell.y);
    m_changed[keyOf(x, y)] = gid;
    refresh(x, y);
}

void TileLayer::revertTileGID(const Point& cell)
{
    const int x = static_cast<int>(cell.x);
    const int y = static_cast<int>(cell.y);
    if (m_changed.erase(keyOf(x, y)))
        refresh(x, y);
}

void TileLayer::refresh(int x, int y)
{
    // A cell that got no quad at the last layout waits for the next one, which reads `m_changed`
    // again.
    const auto found = std::find(m_keys.begin(), m_keys.end(), keyOf(x, y));
    if (found == m_keys.end())
        return;
    const auto z = static_cast<size_t>(found - m_keys.begin());
    // After a revert this is the file's tile again. For 0 the quad stays, empty and without a set,
    // so the lists keep their length and `draw` passes over it.
    const int gid = wrappedGIDAt(x, y);
    m_quads[z] = quadFor(gid, x, y);
    m_sets[z] = tileSetOf(gid);
    markChanged();
}

void TileLayer::draw()
{
    Renderer* const renderer = Renderer::shared();
    if (renderer->repeat(this))
        return;
    for (size_t first = 0; first < m_quads.size();)
    {
        // Only neighbours are joined, which keeps the drawing order: sets A, A, B, A make three
        // batches.
        size_t end = first + 1;
        while (end < m_quads.size() && m_sets[end] == m_sets[first])
            ++end;
        const int count = static_cast<int>(end - first);
        Texture* const texture = m_sets[first] ? m_sets[first]->getTexture() : nullptr;
        const BlendFunc blend =
            texture && texture->hasPremultipliedAlpha() ? BlendFunc::premultiplied : BlendFunc();
        const Renderer::Material material{texture, getShaderProgram(), blend};
        if (texture && count == getQuadCount())
            renderer->addKeptQuads(this, material, m_quads.data(), count);
        else if (texture)
            renderer->addQuads(material, &m_quads[first], count);
        first = end;
    }
}
