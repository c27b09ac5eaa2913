/*
 * Records the name of a newly opened function in GlobalData and announces it by notice.
 */
#include "Net/push/FunctionOpenPush.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Net/push/PushBase.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "model/GlobalData.h"

void FunctionOpenPush::handleRecieve(ValueDict* message)
{
    const ValueDict* params = PushBase::paramsOf(message);
    if (!params)
        return;
    const std::string function = params->getText("open_function");
    if (function.empty())
    {
        LOG_WARN("a function without a name can't open");
        return;
    }
    // The key must be stored before the notice, which carries no object: listeners look the name
    // up there.
    GlobalData::shared()->openedFunctionKey = function;
    CCSafeNotificationCenter::sharedNotificationCenter()->postNotification(functionOpened);
}
