/*
 * Only logs the building, slot and level of a finished upgrade; no game state changes here.
 */
#include "Net/push/FunBuildFinishUpgrade.h"

#include "Ext/CCCommonUtils.h"
#include "Net/push/PushBase.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"

void FunBuildFinishUpgrade::handleResponse(ValueDict* message)
{
    // The upgrade itself ends with the city's own tick.
    const ValueDict* params = PushBase::paramsOf(message);
    // Missing parameters and a missing building both end as null, which skips the log.
    const ValueDict* building = params ? params->getDict("building") : nullptr;
    if (building)
        LOG_INFO("building %d on slot %d has reached level %d", building->getInt("itemId"),
                 building->getInt("pos"), building->getInt("level"));
}
