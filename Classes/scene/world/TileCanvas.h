#pragma once

#include "engine/base/Geometry.h"
#include "scene/world/BatchTagType.h"

#include <string>

class CCLabelBatch;
class CCLabelQJTTF;
class Node;
class ParticleSystem;
class PlayerTileInfo;
class RefObject;
class Sprite;
class WorldCityInfo;
class WorldMapView;

/**
 * One tile while the map draws on it. Whatever is added goes when the tile is released, and offsets count
 * from the tile's middle. Lives within one call.
 */
class TileCanvas
{
public:
    // Of names
    static constexpr Color3B allyColour = {0, 253, 255};
    static constexpr Color3B neutralColour = {242, 237, 222};
    /** The lower left of the tile's box, where pictures of a whole tile are anchored. */
    static constexpr Point corner = {-128, -64};

    TileCanvas(WorldMapView& map, unsigned tileIndex);
    /** Of a tile that is not loaded, a new record in the kingdom on show. */
    static WorldCityInfo& recordOf(unsigned index);
    /** A stranger without a city, when nothing is known of one. */
    static const PlayerTileInfo& ownerOf(const WorldCityInfo& tile);

    bool isMainTile() const;
    int tagOf(BatchTagType kind) const;
    /** Among what was added to this tile and is still there: cheaper than asking a crowded layer. */
    bool has(const Node* parent, int tag) const;

    /** For a node that gets its place and its parent elsewhere. */
    void keep(Node* node) const;
    void add(Node* parent, Node* node, const Point& offset, int depth = 0) const;
    Sprite* addSprite(Node* parent, const std::string& frame, const Point& offset, int depth = 0) const;
    /** By its lower left corner, from the tile's; its tag tells that the tile is drawn. */
    Sprite* addPicture(Node* parent, const std::string& frame, const Point& offset, int depth) const;
    CCLabelQJTTF* addText(Node* parent, const std::string& text, float size, const Color3B& colour,
                          const Point& offset) const;
    CCLabelBatch* addNumber(const std::string& text, float scale, const Point& offset) const;
    /** Null when there is no such effect. */
    ParticleSystem* addParticle(const std::string& name, BatchTagType kind, const Point& offset) const;
    /** The effects whose names are the prefix and a number from `first` to `last`. */
    void addParticles(const std::string& prefix, int first, int last, BatchTagType kind,
                      const Point& offset) const;
    /** Men at work, from a layout. */
    void addWorks(const std::string& layout, const Point& offset) const;
    void addItem(BatchTagType kind, RefObject* data = nullptr) const;

    WorldMapView& view;
    const unsigned index;
    WorldCityInfo& tile;
    const Point middle; // in the map's space
};

/** Shows the children of a layer of the map that are on the screen or within a tile of it, and hides the
 * rest. */
void showOnlyNearScreen(const Node* layer);
