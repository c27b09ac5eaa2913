#include "controller/WorldController.h"

#include "engine/base/Log.h"

// The player's bookmarks, which the server keeps.

double WorldController::getFavoriteKey(int /*index*/, int /*server*/)
{
    PENDING();
    return 0;
}

void WorldController::initFavoriteInfo()
{
    PENDING();
}

void WorldController::onFavoriteInfoCallback(RefObject* /*result*/)
{
    PENDING();
}

bool WorldController::isInFavorite(const WorldCityInfo& /*tile*/, int /*server*/)
{
    PENDING();
    return false;
}
