#include "controller/FunBuildController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCRapidXMLParser.h"
#include "controller/LocalController.h"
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

/** Those that can be built now come first. */
std::string FunBuildController::orderBuild(const std::string& types)
{
    std::string open;
    std::string locked;
    for (const std::string& type : CCCommonUtils::splitString(types, ";"))
    {
        FunBuildInfo building(LocalController::shared()->DBXMLManager()->getObjectByKey(type));
        (building.isUnLock() ? open : locked) += ";" + type;
    }
    open += locked;
    return open.empty() ? open : open.substr(1);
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
