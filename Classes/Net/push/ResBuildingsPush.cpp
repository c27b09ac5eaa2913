#include "Net/push/ResBuildingsPush.h"

#include "engine/base/Log.h"

void ResBuildingsPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
