#include "model/WolrdTaskItemInfo.h"

#include "engine/base/Log.h"

WolrdTaskItemInfo* WolrdTaskItemInfo::create()
{
    PENDING();
    return nullptr;
}
