/*
 * Hands the push's "resource" record to the stored resource figures; without params or that
 * record, they stay as they are.
 */
#include "Net/push/NewResourcePush.h"

#include "Net/push/PushBase.h"
#include "engine/base/ValueDict.h"
#include "model/GlobalData.h"

void NewResourcePush::handleResponse(ValueDict* message)
{
    const ValueDict* params = PushBase::paramsOf(message);
    if (ValueDict* resources = params ? params->getDict("resource") : nullptr)
        GlobalData::shared()->resourceInfo.setNewResourceData(resources);
}
