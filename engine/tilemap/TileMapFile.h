#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

class TileSet;
class ValueDict;

/**
 * What a TMX file holds of an isometric map: tile sets with one picture each, their terrains, the properties
 * of tiles, and layers whose cells are base64 (plain, zlib or gzip), csv or single tile elements.
 */
struct TileMapFile
{
    struct LayerCells
    {
        std::string name;
        int width = 0;
        int height = 0;
        bool visible = true;
        std::vector<uint16_t> gids; // row by row; 0 is none
    };

    /**
     * Null, with a log line, when the file is missing, damaged or of another kind. What a name was read as
     * last is kept until its file changes, as large maps take long.
     */
    static std::shared_ptr<const TileMapFile> read(const std::string& file);
    TileMapFile();
    ~TileMapFile();

    int width = 0; // in tiles
    int height = 0;
    Size tileSize;
    std::vector<Ref<TileSet>> tileSets; // by their first ids; without their pictures
    std::vector<LayerCells> layers;
    /** Dictionaries by global id: the properties, and "terrain", a list of texts. */
    Ref<ValueDict> properties;
};
