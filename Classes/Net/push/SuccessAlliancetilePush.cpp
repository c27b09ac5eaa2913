/*
 * Leaves the message of "success.alliancetile.push" unread; the handler runs only PENDING().
 */
#include "Net/push/SuccessAlliancetilePush.h"

#include "engine/base/Log.h"

void SuccessAlliancetilePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
