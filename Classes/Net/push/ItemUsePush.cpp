#include "Net/push/ItemUsePush.h"

#include "engine/base/Log.h"

void ItemUsePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
