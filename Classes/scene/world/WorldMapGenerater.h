#pragma once

#include "scene/world/MapGenerater.h"

/** Makes the map of a kingdom, in steps that a developer calls one by one. */
class WorldMapGenerater : public MapGenerater
{
public:
    static WorldMapGenerater* create();
    WorldMapGenerater();

    // A kingdom of 1201 x 1201 tiles
    void initMap();
    void addRelic();
    /** A rectangle of the relic's land, whose middle is marked in the layer. */
    void addRelicToMap(int x, int y, int width, int height, Layer& layer);
    void addMoutains();
    void addLandDecoration();
    /** Into the tiles of "1201xml.tmx", as "WorldMap1.tmx". */
    void outputFile();

    // The map made three tiles wider, for the strip between kingdoms
    /** From "WorldMap.tmx". */
    void intMapByFile();
    void addLinkArea();
    /** Both layers, added to "WorldMap1.tmx", as "WorldMap2.tmx". */
    void outPut();
    /** Decorates the strip and nothing else, and writes only that layer. */
    void removeAll1201();

private:
    int firstPieceOf(int kind) const override;
    void decorateLand(int index, int kind, int corners) override;
    bool isGoodGround(int index) const;
    void addMountain(int x, int y);
    void widen();
};
