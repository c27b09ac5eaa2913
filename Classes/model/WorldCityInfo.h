#pragma once

class JsonItem;

/** One tile of the world map. */
class WorldCityInfo
{
public:
    void setInfo(JsonItem* tile, bool isChild, int serverId);
};
