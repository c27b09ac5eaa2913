/*
 * Runs PENDING() alone, without looking into the message it gets.
 */
#include "Net/push/HospitalReceivePush.h"

#include "engine/base/Log.h"

void HospitalReceivePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
