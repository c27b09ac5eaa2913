/*
 * Gives the push no treatment beyond PENDING(), leaving its message unread.
 */
#include "Net/push/ExplorePush.h"

#include "engine/base/Log.h"

void ExplorePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
