#include "controller/DynamicResourceController.h"

#include "engine/base/Log.h"

DynamicResourceController* DynamicResourceController::getInstance()
{
    static auto* controller = new DynamicResourceController;
    return controller;
}

bool DynamicResourceController::checkGoodsResource()
{
    PENDING();
    return false;
}

bool DynamicResourceController::checkMonsterLayerRes()
{
    PENDING();
    return false;
}

bool DynamicResourceController::checkServerFightResource()
{
    PENDING();
    return false;
}

void DynamicResourceController::loadNameTypeResource(const std::string&, bool)
{
    PENDING();
}

bool DynamicResourceController::checkCommonResource(const std::string&)
{
    PENDING();
    return false;
}

void DynamicResourceController::sendGetCommonCMD()
{
    PENDING();
}

void DynamicResourceController::downLoadAllCommon()
{
    PENDING();
}

void DynamicResourceController::downloadSoundResource(const std::string&)
{
    PENDING();
}
