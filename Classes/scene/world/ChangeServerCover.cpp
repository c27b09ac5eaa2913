#include "scene/world/ChangeServerCover.h"

#include "engine/base/Log.h"

ChangeServerCover* ChangeServerCover::create(int /*kingdomId*/)
{
    PENDING();
    return nullptr;
}
