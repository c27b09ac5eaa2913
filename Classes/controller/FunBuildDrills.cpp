#include "controller/FunBuildController.h"

#include "engine/base/Log.h"

// The drill grounds and their troops.

int FunBuildController::getCurrDrillNums()
{
    PENDING();
    return 0;
}

int FunBuildController::getCurrDrillNumsCanHaveSoldier()
{
    PENDING();
    return 0;
}

std::vector<FunBuildInfo> FunBuildController::getCurDrillInfo(int /*type*/)
{
    PENDING();
    return {};
}

std::vector<CurDrillsInfo> FunBuildController::getCurMarchDrillsInfo()
{
    PENDING();
    return {};
}

void FunBuildController::updateCurMarchDrillsData(ValueDict* /*params*/)
{
    PENDING();
}

void FunBuildController::setSchoolEff(ValueDict* /*effect*/)
{
    PENDING();
}

int FunBuildController::getSchoolEffById(const std::string& /*uuid*/)
{
    PENDING();
    return 0;
}
