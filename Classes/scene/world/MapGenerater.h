#pragma once

#include "engine/base/Geometry.h"

#include <functional>
#include <set>
#include <string>
#include <vector>

/**
 * What the developers' tools that make map files share: two layers of tile ids, land that grows on them, and
 * their way into a template. Chance is `lrand48`, which the tools don't seed. The game never runs them.
 *
 * Land is a set of vertices; vertex a is the corner that tile a shares with a + 1 and the two in the next
 * row.
 */
class MapGenerater
{
public:
    /** Tile ids by the tile's index, which counts from 1. */
    using Layer = std::vector<int>;

    /** Holds the templates and gets the results; with its last slash. */
    static std::string folder;

    virtual ~MapGenerater() = default;
    /** Grows land of that kind all over the map; kind 3 takes the vertices given instead. */
    void addTileFourLand(int kind, const std::vector<int>& vertices);
    /** Adds a blob of up to that many vertices that touches neither other land nor the border. */
    void addTileFourCells(int x, int y, int size, std::set<int>& vertices, int kind);
    /** (1, 1) off the map. */
    Point getPointByIndex(unsigned index) const;
    /** 0 off the map. */
    int getIndexByPoint(const Point& point) const;

    Layer base;
    Layer decoration;

protected:
    static constexpr int plainGrounds = 4; // the ids from 1 on
    static constexpr int listedKind = 3;
    static constexpr int allCorners = 15;

    explicit MapGenerater(int side) : m_side(side) {}
    /** From 0 to one less than the count. */
    static int draw(int count);
    static bool drawsEven() { return draw(2) == 0; }
    /** So many times in each block of 60 x 60 tiles, at a random place in it. */
    void scatter(int least, int spread, const std::function<void(int x, int y)>& place) const;
    int indexAt(int x, int y) const;
    int tileCount() const { return m_side * m_side; }

    virtual int firstPieceOf(int kind) const = 0;
    /** After a tile has got its piece. */
    virtual void decorateLand(int /*index*/, int /*kind*/, int /*corners*/) {}

    /** Adds a "tile" for each id to the template's first layer and to the one after it; null leaves one. */
    static void appendLayers(const std::string& templateFile, const Layer* first, const Layer* second,
                             const std::string& resultFile);

private:
    bool canGrow(int vertex, const std::set<int>& blob, const std::set<int>& earlier) const;

    const int m_side;
};
