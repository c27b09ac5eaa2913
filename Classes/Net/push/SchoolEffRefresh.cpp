#include "Net/push/SchoolEffRefresh.h"

#include "engine/base/Log.h"

void SchoolEffRefresh::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
