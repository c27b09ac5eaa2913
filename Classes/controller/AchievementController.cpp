#include "controller/AchievementController.h"

#include "engine/base/Log.h"

AchievementController* AchievementController::getInstance()
{
    static auto* instance = new AchievementController();
    return instance;
}

bool AchievementController::init()
{
    PENDING();
    return true;
}

void AchievementController::purgeData()
{
    PENDING();
}

void AchievementController::setOpenFlag(int /*flag*/)
{
    PENDING();
}

void AchievementController::getDataFromServer()
{
    PENDING();
}

void AchievementController::getMedalDataFormServer()
{
    PENDING();
}

void AchievementController::updateAchievement(ValueArray* /*entries*/)
{
    PENDING();
}

void AchievementController::updateAchievement(ValueDict* /*entry*/, bool /*notify*/)
{
    PENDING();
}

int AchievementController::getRewardAchieve()
{
    PENDING();
    return 0;
}

void AchievementController::doOpenGooglePlayAchievement()
{
    PENDING();
}

void AchievementController::postCompleteAchievement(RefObject* /*message*/)
{
    PENDING();
}
