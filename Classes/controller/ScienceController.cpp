#include "controller/ScienceController.h"

#include "engine/base/Log.h"

ScienceController* ScienceController::getInstance()
{
    static auto* instance = new ScienceController();
    return instance;
}

void ScienceController::purgeData()
{
    PENDING();
}

void ScienceController::initAllianceScienceData(ValueArray* /*list*/)
{
    PENDING();
}

bool ScienceController::startFinishScience(int /*scienceId*/, const std::string& /*queueUuid*/)
{
    PENDING();
    return false;
}

void ScienceController::retFinishScience(ValueDict* /*params*/)
{
    PENDING();
}

int ScienceController::getScienceLevel(int /*scienceId*/)
{
    PENDING();
    return 0;
}

void ScienceController::updateSciencePower(int /*power*/)
{
    PENDING();
}

void ScienceController::pushUpdateAllInfo(ValueDict* /*params*/)
{
    PENDING();
}
