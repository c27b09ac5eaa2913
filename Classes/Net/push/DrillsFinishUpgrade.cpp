#include "Net/push/DrillsFinishUpgrade.h"

#include "engine/base/Log.h"

void DrillsFinishUpgrade::handleResponse(ValueDict* /*params*/)
{
    PENDING();
}
