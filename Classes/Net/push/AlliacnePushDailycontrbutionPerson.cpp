/*
 * Takes a push and reads nothing of its message.
 */
#include "Net/push/AlliacnePushDailycontrbutionPerson.h"

#include "engine/base/Log.h"

void AlliacnePushDailycontrbutionPerson::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
