/*
 * Copies the counts of one kind of soldier; an empty finish leaves the time that ArmyController
 * holds untouched.
 */
#include "model/TreatInfo.h"

#include "controller/ArmyController.h"
#include "engine/base/ValueDict.h"
#include "model/ServerTime.h"

TreatInfo::TreatInfo(ValueDict* data)
{
    dead = data->getInt("dead");
    armyId = data->getText("id");
    heal = data->getInt("heal");
    if (!data->getText("finish").empty())
        ArmyController::getInstance()->setTreatFinishTime(serverTimeIn(data, "finish"));
}
