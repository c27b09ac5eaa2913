/*
 * Handles two pushes about attacks: a report goes on to EnemyInfoController, while damage to the
 * city is written to GlobalData and then shown.
 */
#include "Net/push/PushBase.h"
#include "controller/EnemyInfoController.h"
#include "controller/WorldController.h"
#include "model/GlobalData.h"
#include "view/popup/hud/UIComponent.h"

namespace
{
struct EnemyReportPush
{
    static void handleResponse(ValueDict* message)
    {
        if (ValueDict* params = PushBase::paramsOf(message))
            EnemyInfoController::getInstance()->pushEnemyData(params);
    }
};

struct BeenAttackedPush
{
    static void handleResponse(ValueDict* message)
    {
        // Both fields must be there, or the old defence and fire stay untouched.
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params || !params->has("cityDefValue") || !params->has("ft"))
            return;
        GlobalData* global = GlobalData::shared();
        global->cityDefenceValue = params->getInt("cityDefValue");
        global->cityFireEndTime = params->getDouble("ft");
        // The end time comes from the server, the base from the world clock on arrival. The button
        // is shown last, when all three values are new.
        global->cityFireBaseTime = WorldController::getInstance()->getTime();
        UIComponent::getInstance()->showCityFireBtn(nullptr);
    }
};

const PushRoutes routes = {
    {"push.enemy.report", EnemyReportPush::handleResponse},
    {"push.world.injured", BeenAttackedPush::handleResponse},
};
} // namespace
