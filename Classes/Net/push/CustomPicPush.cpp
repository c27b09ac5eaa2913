/*
 * Leaves the message unread and runs PENDING() in its place.
 */
#include "Net/push/CustomPicPush.h"

#include "engine/base/Log.h"

void CustomPicPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
