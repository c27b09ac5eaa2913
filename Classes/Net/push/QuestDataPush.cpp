/*
 * Leaves the messages of its three task pushes unread; the handler runs only PENDING().
 */
#include "Net/push/QuestDataPush.h"

#include "engine/base/Log.h"

void QuestDataPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
