/*
 * Passes the "counter" text from the message's params on as a resourcesUpdate notice; a null
 * message posts nothing.
 */
#include "Net/push/UpBuildingsPush.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "model/GlobalData.h"

void UpBuildingsPush::handleResponse(ValueDict* message)
{
    if (message)
        post(ResourceInfo::resourcesUpdate,
             BoxedText::create(CCCommonUtils::castDict(message->get("params"))->getText("counter")));
}
