#pragma once

#include "engine/draw/Sprite.h"

class WorldCityInfo;

/** On a zone that somebody is taking. */
class WorldHoldingSprite : public Sprite
{
public:
    /** Null when nobody is. */
    static WorldHoldingSprite* create(const WorldCityInfo& tile);
};

/** The border of a zone that an alliance holds: a child for each side where its ground ends. */
class WorldHoldSprite : public Sprite
{
public:
    /** Null when none does. */
    static WorldHoldSprite* create(const WorldCityInfo& tile);
    /** Of the side towards a neighbour, which is null when off the map or unknown; null for no border. */
    static const char* getPngUrl(const WorldCityInfo& tile, const WorldCityInfo* neighbour);
};
