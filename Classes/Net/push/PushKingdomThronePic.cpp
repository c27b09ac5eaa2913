/*
 * Leaves the message of "push.kingdom.throne.pic" unread; the handler runs only PENDING().
 */
#include "Net/push/PushKingdomThronePic.h"

#include "engine/base/Log.h"

void PushKingdomThronePic::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
