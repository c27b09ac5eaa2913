#include "Net/push/MerchantePush.h"

#include "engine/base/Log.h"

void MerchantePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
