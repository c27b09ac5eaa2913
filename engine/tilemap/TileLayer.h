#pragma once

#include "engine/draw/Quad.h"
#include "engine/node/Node.h"
#include "engine/tilemap/TileMapFile.h"

#include <map>
#include <string>
#include <vector>

class TileSet;

/**
 * One layer of a map. Only the cells around a point are laid out as quads, so its size costs no time. A cell
 * is named by its column and row, counted from the map's top corner.
 */
class TileLayer : public Node
{
public:
    /**
     * Cells outside of the wrap size are read from the other side of the map, so that the ground goes on
     * beyond its edges; -1 means the layer's own width. The tile sets have their pictures.
     */
    TileLayer(std::shared_ptr<const TileMapFile> file, size_t number, const std::vector<Ref<TileSet>>& sets,
              int wrapSize);
    ~TileLayer() override;

    const std::string& getLayerName() const { return m_cells.name; }
    /** The one with the first tile that occurs, else the map's first; null when the map has none. */
    TileSet* getTileSet() const { return m_tileSet; }
    /** As the file has it; 0 for an empty cell or none. Any thread. */
    int tileGIDAt(const Point& cell) const;

    /** Lays out the cells around the centre anew, moved by the origin. */
    virtual void setupTilesByCoordinate(const Point& centre, const Point& origin);
    /** Shows another tile in a cell, until it is reverted. */
    virtual void setTileGID(int gid, const Point& cell);
    /** Shows the tile of the file again. */
    virtual void revertTileGID(const Point& cell);

    int getQuadCount() const { return static_cast<int>(m_quads.size()); }
    void draw() override;

private:
    int keyOf(int x, int y) const { return x + y * m_cells.width + 1; }
    int wrappedGIDAt(int x, int y) const;
    void addColumn(int x, int firstRow, int rows);
    void refresh(int x, int y);
    TileSet* tileSetOf(int gid) const;
    Quad quadFor(int gid, int x, int y) const;

    const std::shared_ptr<const TileMapFile> m_file;
    const TileMapFile::LayerCells& m_cells;
    const std::vector<Ref<TileSet>> m_tileSets;
    const Size m_tileSize;
    const int m_wrapSize;
    TileSet* m_tileSet = nullptr;
    std::map<int, int> m_changed; // ids by the key of their cell

    Point m_origin;
    std::vector<Quad> m_quads;
    // Of each quad:
    std::vector<int> m_keys;
    std::vector<TileSet*> m_sets;
};
