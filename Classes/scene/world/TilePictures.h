#pragma once

#include "engine/base/Geometry.h"

#include <string>
#include <vector>

class MarchInfo;
class Node;
class Sprite;
class ValueArray;
class ValueDict;
class WorldCityInfo;

/** What those who draw castles, camps and an alliance's buildings have in common. */
namespace TilePictures
{
constexpr int soundFortress = 44996; // its row

struct Piece
{
    std::string frame;
    Point offset;
};

/** A list of `WorldMapView::getCityPicArr` or `getNewCityArr`. */
std::vector<Piece> read(const ValueArray* pieces);
/** The row of the tables with a castle's pictures; any `picId` but -1 goes before the rest. */
const ValueDict* castleRow(int level, bool isKing, int picId);
bool isKings(const WorldCityInfo& tile);
/** For a treasure, now. */
bool isDigging(const MarchInfo& march);
/** An alliance's large building, by its row; placed from the middle of its main tile. */
Node* createBuilding(int picId);
/** Three for a sound fortress, else none; placed from the middle of its main tile. */
std::vector<Sprite*> createFortressFlags(int picId);
} // namespace TilePictures
