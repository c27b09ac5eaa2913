/*
 * Hands new data on marching drills to FunBuildController, then tells the city to refresh.
 */
#include "Net/push/FunBuildDrillsUpdate.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Net/push/PushBase.h"
#include "controller/FunBuildController.h"

void FunBuildDrillsUpdate::handleResponse(ValueDict* message)
{
    ValueDict* params = PushBase::paramsOf(message);
    if (!params)
        return;
    FunBuildController::getInstance()->updateCurMarchDrillsData(params);
    auto* centre = CCSafeNotificationCenter::sharedNotificationCenter();
    // Both notices follow the update, because listeners that read the controller need the new
    // data.
    centre->postNotification(FunBuildController::refreshSigns);
    centre->postNotification(FunBuildController::freeSoldiers);
}
