/*
 * Hands the fixed tile id 9986 to FunBuildController; the message is not read.
 */
#include "Net/push/AllianceZoneOpenPush.h"

#include "controller/FunBuildController.h"

void AllianceZoneOpenPush::handleRecieve(ValueDict* /*message*/)
{
    constexpr int allianceZone = 9986;
    FunBuildController::getInstance()->setDelayOpenTileID(allianceZone);
}
