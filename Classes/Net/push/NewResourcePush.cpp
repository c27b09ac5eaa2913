#include "Net/push/NewResourcePush.h"

#include "engine/base/Log.h"

void NewResourcePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
