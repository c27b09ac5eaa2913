/*
 * Handles the push by running PENDING(), without using the message.
 */
#include "Net/push/CKFWarWinEndPush.h"

#include "engine/base/Log.h"

void CKFWarWinEndPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
