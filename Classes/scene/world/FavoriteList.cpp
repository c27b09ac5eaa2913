#include "scene/world/FavoriteList.h"

#include "engine/base/Log.h"

FavoriteList* FavoriteList::create()
{
    PENDING();
    return nullptr;
}
