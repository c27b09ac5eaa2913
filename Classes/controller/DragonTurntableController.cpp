#include "controller/DragonTurntableController.h"

#include "engine/base/Log.h"

DragonTurntableController* DragonTurntableController::getInstance()
{
    static auto* instance = new DragonTurntableController();
    return instance;
}

void DragonTurntableController::initTurntableBaseInfo(ValueDict* /*info*/, int /*goldSpent*/,
                                                      int /*staminaSpent*/)
{
    PENDING();
}

void DragonTurntableController::setCurTurntableAward(int /*slot*/)
{
    PENDING();
}

void DragonTurntableController::initStealUserInfo(ValueArray* /*players*/, int /*kind*/,
                                                  const std::string& /*dragonUuid*/)
{
    PENDING();
}

void DragonTurntableController::initSupportUserInfo(ValueArray* /*players*/, int /*kind*/,
                                                    const std::string& /*dragonUuid*/)
{
    PENDING();
}

void DragonTurntableController::initDefendInfo(int /*count*/)
{
    PENDING();
}

void DragonTurntableController::initAwardInfo(ValueArray* /*awards*/)
{
    PENDING();
}

void DragonTurntableController::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void DragonTurntableController::handleDragonAction(int /*kind*/, const std::string& /*dragonUuid*/,
                                                   int /*pointId*/, const std::string& /*targetUid*/,
                                                   bool /*confirmed*/)
{
    PENDING();
}
