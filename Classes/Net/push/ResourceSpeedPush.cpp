#include "Net/push/ResourceSpeedPush.h"

#include "engine/base/Log.h"

void ResourceSpeedPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
