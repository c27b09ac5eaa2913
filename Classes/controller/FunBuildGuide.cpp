#include "controller/FunBuildController.h"

#include "engine/base/Log.h"

// Paths through the city, talk tips and what the tutorial asks.

void FunBuildController::initPosPath()
{
    PENDING();
}

int FunBuildController::findBdRoPos()
{
    PENDING();
    return 0;
}

std::string FunBuildController::orderBuild(const std::string& /*types*/)
{
    PENDING();
    return {};
}

std::string FunBuildController::getTalkTips()
{
    PENDING();
    return {};
}

bool FunBuildController::isFirstClickBuild(int /*id*/)
{
    PENDING();
    return false;
}

void FunBuildController::saveFirstClickBuild(int /*id*/)
{
    PENDING();
}

void FunBuildController::onShowMarkLineNotice(RefObject* /*object*/)
{
    PENDING();
}

bool FunBuildController::checkIsGuideBuild()
{
    PENDING();
    return false;
}

void FunBuildController::makeGuideBuildData(int /*type*/, int /*position*/, int /*value*/)
{
    PENDING();
}

void FunBuildController::onYesGoto()
{
    PENDING();
}
