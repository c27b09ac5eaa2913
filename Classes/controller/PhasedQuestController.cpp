#include "controller/PhasedQuestController.h"

#include "engine/base/Log.h"

PhasedQuestController* PhasedQuestController::getInstance()
{
    static auto* instance = new PhasedQuestController();
    return instance;
}

void PhasedQuestController::purgeData()
{
    PENDING();
}

void PhasedQuestController::initPhaseQuest()
{
    PENDING();
}

void PhasedQuestController::updateQuestState(int /*buildingType*/)
{
    PENDING();
}

PhasedQuestInfo* PhasedQuestController::getPhasedQuestInfoById(const std::string& /*id*/)
{
    PENDING();
    return nullptr;
}

bool PhasedQuestController::hasPhasedQuest()
{
    PENDING();
    return false;
}

PhasedQuestInfo* PhasedQuestController::getCurrentQuestInfo()
{
    PENDING();
    return nullptr;
}
