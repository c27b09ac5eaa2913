/*
 * Handles item pushes and routes them by command name. Added and removed items and the merchant's
 * goods go to ToolController, while fireworks become a notice for whoever draws them.
 */
#include "Net/push/ItemPushes.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Net/push/PushBase.h"
#include "controller/ToolController.h"
#include "engine/base/ValueDict.h"

void ItemAddPush::handleResponse(ValueDict* message)
{
    if (ValueDict* params = PushBase::paramsOf(message))
        ToolController::getInstance()->pushAddTool(params);
}

void ItemDelPush::handleResponse(ValueDict* message)
{
    if (ValueDict* params = PushBase::paramsOf(message))
        ToolController::getInstance()->pushDelTool(params);
}

void ItemUsePush::handleResponse(ValueDict* message)
{
    // The parameters travel as the notice's object, so a push without them posts nothing.
    if (ValueDict* params = PushBase::paramsOf(message))
        post(showFirework, params);
}

void MerchantePush::handleResponse(ValueDict* message)
{
    // Only the message is checked here; its "params" entry goes on as it is found.
    if (message)
        ToolController::getInstance()->initMerchanteInfo(message->dict("params"));
}

static const PushRoutes routes = {
    {"push.item.add", ItemAddPush::handleResponse},
    {"push.item.del", ItemDelPush::handleResponse},
    {"push.world.firework", ItemUsePush::handleResponse},
    {"push.businessman.refresh", MerchantePush::handleResponse},
};
