#pragma once

#include "engine/base/Geometry.h"

#include <string>

enum class FavoriteType
{
    plain = 0,
    friendly = 1,
    enemy = 2
};

/** A bookmark of the world map. */
class FavoriteTile
{
public:
    Point point;
    std::string name;
    FavoriteType type = FavoriteType::plain;
    bool isNew = false; // added since the list was last closed
    int server = 0;
    int createTime = 0; // only for their order
};
