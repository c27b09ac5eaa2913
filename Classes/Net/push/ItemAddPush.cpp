#include "Net/push/ItemAddPush.h"

#include "engine/base/Log.h"

void ItemAddPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
