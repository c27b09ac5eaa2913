#include "Net/push/PushBase.h"

#include "engine/base/Log.h"

void PushBase::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
