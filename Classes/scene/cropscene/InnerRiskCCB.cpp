#include "scene/cropscene/InnerRiskCCB.h"

#include "engine/base/Log.h"

InnerRiskCCB* InnerRiskCCB::create()
{
    PENDING();
    return nullptr;
}
