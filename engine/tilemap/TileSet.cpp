/*
 * Finds a tile's rectangle in its texture by arithmetic alone, from the id, the texture's size in
 * pixels, the margin and the spacing.
 */
#include "engine/tilemap/TileSet.h"

#include "engine/base/ValueDict.h"
#include "engine/draw/Texture.h"

TileSet::TileSet() : m_terrains(makeRef<ValueDict>()) {}

TileSet::TileSet(const TileSet& other, Texture* texture)
    : firstGID(other.firstGID), tileSize(other.tileSize), spacing(other.spacing), margin(other.margin),
      picture(other.picture), m_texture(texture), m_terrains(other.m_terrains)
{
}

TileSet::~TileSet() = default;

Rect TileSet::rectForGID(int gid) const
{
    const Size step(tileSize.width + spacing, tileSize.height + spacing);
    if (!m_texture || gid < firstGID)
        return {};
    // The last tile has no gap behind it, so one spacing is added: three tiles of 32 with margin 1
    // and spacing 2 take 102 pixels, and (102 - 2 + 2) / 34 gives 3, where 100 / 34 would give 2.
    const auto fitting = [this](int pixels, float length)
    { return static_cast<int>((static_cast<float>(pixels) - margin * 2 + spacing) / length); };
    const int columns = fitting(m_texture->getPixelsWide(), step.width);
    const int rows = fitting(m_texture->getPixelsHigh(), step.height);
    const int place = gid - firstGID;
    if (columns <= 0 || place / columns >= rows)
        return {};
    return {margin + static_cast<float>(place % columns) * step.width,
            margin + static_cast<float>(place / columns) * step.height, tileSize.width, tileSize.height};
}
