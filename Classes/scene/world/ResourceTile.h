#pragma once

#include "scene/world/NewBaseTileInfo.h"

class WorldCityInfo;

/** The ring of a field. */
class ResourceTile : public NewBaseTileInfo
{
public:
    static ResourceTile* create(WorldCityInfo& tile);
    Node* getNodeByType(const std::string& type);
};
