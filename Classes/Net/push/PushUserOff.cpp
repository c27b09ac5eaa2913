#include "Net/push/PushUserOff.h"

#include "engine/base/Log.h"

void PushUserOff::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
