#include "Net/LogInData.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "controller/FriendsController.h"
#include "controller/MailController.h"
#include "controller/QueueController.h"
#include "controller/ToolController.h"
#include "model/GlobalData.h"

void LogInData::apply(ValueDict* data)
{
    const bool isRenewal = GlobalData::shared()->initFinished;
    CCCommonUtils::parseData(data);
    if (!isRenewal)
        return;
    FriendsController::getInstance()->startGetFriendsData(); // the data leave them out
    // Open panels hear of their records as ever.
    for (const char* notice :
         {ToolController::toolChange, QueueController::queueAdd, MailController::conversationChange, renewed})
        post(notice);
}
