/*
 * Meets the push with a PENDING() call, its message unused.
 */
#include "Net/push/GoldExchangePush.h"

#include "engine/base/Log.h"

void GoldExchangePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
