#include "Net/push/AllianceZoneOpenPush.h"

#include "engine/base/Log.h"

void AllianceZoneOpenPush::handleRecieve(ValueDict* /*message*/)
{
    PENDING();
}
