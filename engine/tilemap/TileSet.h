#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

#include <string>

class Texture;
class ValueDict;

/** Pictures of tiles in one texture, in rows from the top left, numbered from the map's `firstGID` on. */
class TileSet : public RefObject
{
public:
    TileSet();
    /** The tiles and terrains of another one, with a picture. */
    TileSet(const TileSet& other, Texture* texture);
    ~TileSet() override;

    /** In pixels; empty for an id that is not in the texture. */
    Rect rectForGID(int gid) const;
    Texture* getTexture() const { return m_texture; }
    /** By the texts of a tile's "terrain" list: dictionaries with "name" and the terrain's properties. */
    ValueDict* getTerrains() const { return m_terrains; }

    int firstGID = 1;
    Size tileSize;
    float spacing = 0;
    float margin = 0;
    std::string picture; // beside the map's file

private:
    Ref<Texture> m_texture;
    Ref<ValueDict> m_terrains;
};
