#include "Net/push/FunBuildFinishUpgrade.h"

#include "engine/base/Log.h"

void FunBuildFinishUpgrade::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
