#include "scene/cropscene/flyAddPower.h"

#include "engine/base/Log.h"

FlyAddPower* FlyAddPower::create()
{
    PENDING();
    return nullptr;
}
