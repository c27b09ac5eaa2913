#pragma once

#include "engine/base/Geometry.h"
#include "model/WorldTypes.h"

#include <string>
#include <vector>

class Node;
class Sprite;
class TileCanvas;

/** Draws the buildings of an alliance's territory, each with its name and what is being done to it. */
namespace TerritoryBuildings
{
void addFortress(const TileCanvas& on);
void addSuperMine(const TileCanvas& on);
void addWarehouse(const TileCanvas& on);
void addTower(const TileCanvas& on);
void addBanner(const TileCanvas& on);

/** Of a tower's or a banner's picture, from the corner of its tile. */
constexpr Point towerOffset = {59, 29};
const char* towerPicture(bool isSound);
/** Waves above the tower, in its parent; null when there is no such flag. */
Sprite* createBannerFlag(const Node& tower, const std::string& code);
bool isSoundTower(AAreaState state);
bool isSoundBanner(AAreaState state);

/** The tiles from `before` short of a tile to `after` beyond it, both ways, as far as the map reaches. */
std::vector<unsigned> tilesAround(unsigned index, int before, int after);
} // namespace TerritoryBuildings
