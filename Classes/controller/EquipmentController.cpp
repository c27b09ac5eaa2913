#include "controller/EquipmentController.h"

#include "engine/base/Log.h"

EquipmentController* EquipmentController::getInstance()
{
    static auto* instance = new EquipmentController();
    return instance;
}

void EquipmentController::retInitData(ValueDict* /*data*/)
{
    PENDING();
}

void EquipmentController::retInitConf(ValueDict* /*config*/)
{
    PENDING();
}

void EquipmentController::addEquip(ValueArray* /*pieces*/)
{
    PENDING();
}

bool EquipmentController::isShowEquipTips(int /*site*/)
{
    PENDING();
    return false;
}

void EquipmentController::startFinishCrtEquip(const std::string& /*queueUuid*/)
{
    PENDING();
}
