#pragma once

class Sprite;
class WorldCityInfo;
struct Point;

/**
 * The flag of its owner's country on a city. The position is the middle of the main tile; `overrideId` is the
 * castle's skin, or -1.
 */
class WaveFlagNode
{
public:
    static Sprite* createFlagPole(const Point& position, const WorldCityInfo& tile, int level,
                                  int overrideId);
    static Sprite* createWaveFlag(const Point& position, const WorldCityInfo& tile, int level,
                                  int overrideId);
};
