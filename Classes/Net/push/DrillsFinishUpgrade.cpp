/*
 * Applies a finished building upgrade to the client's city data. The building's record goes into
 * both the present and the next-level map first; then two kinds of building get extra work.
 */
#include "Net/push/DrillsFinishUpgrade.h"

#include "Ext/CCCommonUtils.h"
#include "controller/FunBuildController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "model/GlobalData.h"
#include "view/popup/UIComponent.h"

void DrillsFinishUpgrade::handleResponse(ValueDict* params)
{
    ValueDict* building = CCCommonUtils::castDict(params->get("building"));
    FunBuildController* city = FunBuildController::getInstance();
    GlobalData* global = GlobalData::shared();
    // The same record feeds both maps, so the building and its next level stay in step.
    city->buildUpSetData(building, &global->buildingMap);
    city->buildUpSetData(building, &city->m_nextLevels);

    const int type = building->getInt("itemId");
    if (type == FunBuildController::drillGround)
    {
        const std::string uuid = building->getText("uuid");
        const int troops = building->getInt("army_num");
        // Grounds are matched by uuid; an unknown uuid changes none of them.
        for (DrillsArmyInfo& ground : global->drillsArmy)
            if (ground.uuid == uuid)
                ground.troops = troops;
        LOG_INFO("refresh armyNums = %d", troops);
    }
    // From this level on the display's helper has more to say.
    constexpr int helperLevel = 4;
    if (type == FunBuildController::mainCity && building->getInt("level") == helperLevel)
        UIComponent::getInstance()->updateHelperNum();
}
