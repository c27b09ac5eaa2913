#include "Net/push/ResourcesPush.h"

#include "engine/base/Log.h"

void ResourcesPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
