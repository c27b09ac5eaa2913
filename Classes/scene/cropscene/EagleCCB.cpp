#include "scene/cropscene/EagleCCB.h"

#include "engine/base/Log.h"

EagleCCB* EagleCCB::create()
{
    PENDING();
    return nullptr;
}
