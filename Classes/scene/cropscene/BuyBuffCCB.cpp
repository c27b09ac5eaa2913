#include "scene/cropscene/BuyBuffCCB.h"

#include "engine/base/Log.h"

BuyBuffCCB* BuyBuffCCB::create()
{
    PENDING();
    return nullptr;
}
