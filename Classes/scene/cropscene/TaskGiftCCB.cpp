#include "scene/cropscene/TaskGiftCCB.h"

#include "engine/base/Log.h"

TaskGiftCCB* TaskGiftCCB::create()
{
    PENDING();
    return nullptr;
}
