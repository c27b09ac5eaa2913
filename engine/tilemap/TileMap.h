#pragma once

#include "engine/base/Ref.h"
#include "engine/node/Node.h"

#include <memory>
#include <string>

struct TileMapFile;
class TileLayer;
class ValueDict;

/**
 * An isometric map from a TMX file. Its layers are its first children, and show nothing until `updateMap`
 * lays them out around a cell. The lower left of the map is its origin.
 */
class TileMap : public Node
{
public:
    /** Null, with a log line, when the file can't be loaded. For the wrap size see `TileLayer`. */
    static TileMap* create(const std::string& file, int wrapSize = -1);
    TileMap();
    ~TileMap() override;
    virtual bool initWithFile(const std::string& file, int wrapSize);

    /** In tiles. */
    const Size& getMapSize() const { return m_mapSize; }
    const Size& getTileSize() const { return m_tileSize; }
    /** Null when there is none. */
    virtual TileLayer* layerNamed(const std::string& name) const;
    /** The properties of a tile, with "terrain", a list of texts; null when it has none. Any thread. */
    virtual ValueDict* propertiesForGID(int gid) const;

    /** Lays out every layer anew. */
    virtual void updateMap(const Point& centre, const Point& origin);

private:
    Size m_mapSize;
    Size m_tileSize;
    Ref<ValueDict> m_properties;
};
