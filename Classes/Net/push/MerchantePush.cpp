/*
 * Passes the message's "params", cast to a dictionary, to ToolController; a null message does
 * nothing.
 */
#include "Net/push/MerchantePush.h"

#include "Ext/CCCommonUtils.h"
#include "controller/ToolController.h"

void MerchantePush::handleResponse(ValueDict* message)
{
    if (message)
        ToolController::getInstance()->initMerchanteInfo(CCCommonUtils::castDict(message->get("params")));
}
