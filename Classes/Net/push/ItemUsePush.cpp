/*
 * Turns a "push.world.firework" push into a showFirework notice with the parameters as its object.
 */
#include "Net/push/ItemUsePush.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Net/push/PushBase.h"
#include "engine/base/ValueDict.h"

void ItemUsePush::handleResponse(ValueDict* message)
{
    if (ValueDict* params = PushBase::paramsOf(message))
        CCSafeNotificationCenter::sharedNotificationCenter()->postNotification(showFirework, params);
}
