#include "scene/cropscene/ElevatorCCB.h"

#include "engine/base/Log.h"

ElevatorCCB* ElevatorCCB::create()
{
    PENDING();
    return nullptr;
}
