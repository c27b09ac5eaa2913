#include "Net/push/FunBuildDrillsUpdate.h"

#include "engine/base/Log.h"

void FunBuildDrillsUpdate::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
