/*
 * Takes the push in a static handler; its body is PENDING().
 */
#include "Net/push/WorldTrebuchetAttPush.h"

#include "engine/base/Log.h"

void WorldTrebuchetAttPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
