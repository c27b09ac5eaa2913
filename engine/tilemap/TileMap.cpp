/*
 * Builds a map node from a parsed file: first a tile set with its texture for each of the file's
 * sets, then one `TileLayer` child per layer, all of them sharing the parsed data. Later calls
 * find layers by name among the children, or pass a new centre on to them.
 */
#include "engine/tilemap/TileMap.h"

#include "engine/base/ValueDict.h"
#include "engine/draw/TextureCache.h"
#include "engine/files/CCFileUtils.h"
#include "engine/tilemap/TileLayer.h"
#include "engine/tilemap/TileMapFile.h"
#include "engine/tilemap/TileSet.h"

TileMap* TileMap::create(const std::string& file, int wrapSize)
{
    return createWith<TileMap>(&TileMap::initWithFile, file, wrapSize);
}

TileMap::TileMap() = default;

TileMap::~TileMap() = default;

bool TileMap::initWithFile(const std::string& name, int wrapSize)
{
    const std::shared_ptr<const TileMapFile> file = TileMapFile::read(name);
    if (!file)
        return false;
    m_mapSize = Size(static_cast<float>(file->width), static_cast<float>(file->height));
    m_tileSize = file->tileSize;
    m_properties = file->properties;
    setContentSize({m_mapSize.width * m_tileSize.width, m_mapSize.height * m_tileSize.height});
    std::vector<Ref<TileSet>> sets;
    // The parsed file is shared and const, so each map makes its own sets. They keep the file's
    // order, on which the layers' search by id relies.
    for (const TileSet* set : file->tileSets)
        sets.push_back(makeRef<TileSet>(
            *set, TextureCache::shared()->addImage(CCFileUtils::getPathBeside(name, set->picture))));
    for (size_t number = 0; number < file->layers.size(); ++number)
    {
        addChild(makeRef<TileLayer>(file, number, sets, wrapSize), static_cast<int>(number));
    }
    return true;
}

TileLayer* TileMap::layerNamed(const std::string& name) const
{
    for (Node* child : getChildren())
    {
        // Other nodes may have been added as children and are passed over.
        auto* const layer = dynamic_cast<TileLayer*>(child);
        if (layer && layer->getLayerName() == name)
            return layer;
    }
    return nullptr;
}

ValueDict* TileMap::propertiesForGID(int gid) const
{
    // The cast relies on the reader, which stores just dictionaries under tile ids.
    return static_cast<ValueDict*>(m_properties ? m_properties->get(static_cast<long long>(gid)) : nullptr);
}

void TileMap::updateMap(const Point& centre, const Point& origin)
{
    for (Node* child : getChildren())
    {
        if (auto* const layer = dynamic_cast<TileLayer*>(child))
            layer->setupTilesByCoordinate(centre, origin);
    }
}
