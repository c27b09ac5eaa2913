/*
 * Fills the ground of a square map at random, scatters decorations on it, lays the land pieces
 * over it and writes the result to a file. create does this once and then keeps returning the same
 * instance.
 */
#include "scene/world/ServerFightMapGenerater.h"

namespace
{
constexpr int side = 301;
constexpr int firstDecoration = 24;
constexpr int decorationCount = 18;
// Follows right after the decorations, which run from 24 to 41.
constexpr int noDecoration = 42;
} // namespace

ServerFightMapGenerater* ServerFightMapGenerater::create()
{
    static ServerFightMapGenerater* instance = nullptr;
    if (!instance)
    {
        instance = new ServerFightMapGenerater;
        instance->generateMap();
    }
    return instance;
}

ServerFightMapGenerater::ServerFightMapGenerater() : MapGenerater(side) {}

void ServerFightMapGenerater::generateMap()
{
    initMap();
    addTileFourLand(0, {});
    outputFile();
}

void ServerFightMapGenerater::initMap()
{
    // Tiles are counted from 1, so each layer has one slot more than there are tiles and slot 0
    // goes unused.
    base.assign(tileCount() + 1, 0);
    decoration.assign(tileCount() + 1, 0);
    for (int index = 1; index <= tileCount(); ++index)
    {
        base[index] = 1 + draw(plainGrounds);
        // A tile is decorated only when the draw out of ten gives 0.
        decoration[index] = draw(10) == 0 ? firstDecoration + draw(decorationCount) : noDecoration;
    }
}

void ServerFightMapGenerater::outputFile()
{
    appendLayers("orginal.tmx", &base, &decoration, "ServerFight.tmx");
}
