#include "Net/push/ItemDelPush.h"

#include "engine/base/Log.h"

void ItemDelPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
