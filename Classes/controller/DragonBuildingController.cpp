#include "controller/DragonBuildingController.h"

#include "engine/base/Log.h"
#include "model/FunBuildInfo.h"

DragonBuildingController* DragonBuildingController::getInstance()
{
    static auto* instance = new DragonBuildingController();
    return instance;
}

void DragonBuildingController::purgeData()
{
    PENDING();
}

void DragonBuildingController::retDataFromServer(ValueDict* /*data*/)
{
    PENDING();
}

FunBuildInfo& DragonBuildingController::getFunbuildById(int /*key*/)
{
    PENDING();
    static FunBuildInfo none;
    return none;
}

bool DragonBuildingController::isExistBuildByTypeLv(int /*type*/, int /*level*/)
{
    PENDING();
    return false;
}

int DragonBuildingController::getMaxLvBuildByType(int /*type*/)
{
    PENDING();
    return 0;
}

int DragonBuildingController::getBuildNumByType(int /*type*/)
{
    PENDING();
    return 0;
}

void DragonBuildingController::pushBuildQueue(ValueDict* /*queue*/)
{
    PENDING();
}

void DragonBuildingController::cancelBuildState(int /*key*/)
{
    PENDING();
}

bool DragonBuildingController::costCD(int /*key*/, const std::string& /*itemId*/, int /*gold*/)
{
    PENDING();
    return false;
}

bool DragonBuildingController::startPlantFood(int /*key*/, int /*food*/)
{
    PENDING();
    return false;
}

void DragonBuildingController::endUpFunBuild(ValueDict* /*params*/, int /*goldMode*/)
{
    PENDING();
}

void DragonBuildingController::endOpenFunBuild(ValueDict* /*params*/, int /*goldMode*/)
{
    PENDING();
}

void DragonBuildingController::endGetFunBuildProduct(ValueDict* /*params*/)
{
    PENDING();
}
