#include "scene/cropscene/BuildCCB.h"

#include "engine/base/Log.h"

BuildCCB* BuildCCB::create(int /*kind*/)
{
    PENDING();
    return nullptr;
}
