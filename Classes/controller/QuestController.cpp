#include "controller/QuestController.h"

#include "engine/base/Log.h"

QuestController* QuestController::getInstance()
{
    static auto* instance = new QuestController();
    return instance;
}

void QuestController::purgeData()
{
    PENDING();
}

void QuestController::initQuest(ValueArray* /*tasks*/)
{
    PENDING();
}

void QuestController::initCKFTask(ValueArray* /*tasks*/)
{
    PENDING();
}

void QuestController::updateTask(ValueArray* /*tasks*/)
{
    PENDING();
}

void QuestController::updateCKFTask(ValueArray* /*tasks*/)
{
    PENDING();
}

QuestInfo* QuestController::getRecommendQuest(bool /*includeComplete*/)
{
    PENDING();
    return nullptr;
}

QuestInfo* QuestController::getRecommendQuestNew()
{
    PENDING();
    return nullptr;
}

QuestInfo* QuestController::getQuestByTaskId(const std::string& /*id*/)
{
    PENDING();
    return nullptr;
}

QuestInfo* QuestController::getAchQuestById(const std::string& /*id*/)
{
    PENDING();
    return nullptr;
}

int QuestController::getCompleteQuestNum()
{
    PENDING();
    return 0;
}

bool QuestController::getCurQuestIsDoing(int /*functionType*/, int /*targetId*/, int* /*outFunctionType*/)
{
    PENDING();
    return false;
}

bool QuestController::onCheckSpeTask(const std::string& /*id*/)
{
    PENDING();
    return false;
}

std::string QuestController::getTypeName(int /*type*/)
{
    PENDING();
    return {};
}

std::string QuestController::getTypeIcon(int /*type*/)
{
    PENDING();
    return {};
}

bool QuestController::goToQuestTarget(QuestInfo* /*quest*/, bool /*fromCityEnter*/)
{
    PENDING();
    return false;
}

void QuestController::getReward(const std::string& /*id*/, bool /*fromHud*/)
{
    PENDING();
}

void QuestController::startGetStageRd()
{
    PENDING();
}

void QuestController::startGetRewardById(int /*rewardId*/)
{
    PENDING();
}

void QuestController::postQuestNumChangeNotification()
{
    PENDING();
}

void QuestController::postQuestStateChangeNotification()
{
    PENDING();
}
