#include "scene/world/ResourceTile.h"

#include "engine/base/Log.h"

ResourceTile* ResourceTile::create(WorldCityInfo& /*tile*/)
{
    PENDING();
    return nullptr;
}

Node* ResourceTile::getNodeByType(const std::string& /*type*/)
{
    PENDING();
    return nullptr;
}
