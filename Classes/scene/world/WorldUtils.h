#pragma once

class CampSprite;
class CCLabelBatchNode;
class DenseFogSprite;
class ProgressTimeBar;
class WorldCityInfo;
class WorldHoldingSprite;
class WorldHoldSprite;

/** The small marks of the world map. Each is null where the tile is in no such state. */
class WorldUtils
{
public:
    static CampSprite* getCampleIcon(const WorldCityInfo& tile);
    static DenseFogSprite* getDenseFogIcon(const WorldCityInfo& tile);
    static WorldHoldingSprite* getHoldingIcon(const WorldCityInfo& tile);
    static WorldHoldSprite* getHoldedIcon(const WorldCityInfo& tile);
    /** The time until the zone is taken. */
    static ProgressTimeBar* getHoldingProgressBar(const WorldCityInfo& tile, CCLabelBatchNode* batch);
};
