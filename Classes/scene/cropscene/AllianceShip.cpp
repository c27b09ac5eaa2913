#include "scene/cropscene/AllianceShip.h"

#include "engine/base/Log.h"

AllianceShip* AllianceShip::create()
{
    PENDING();
    return nullptr;
}
