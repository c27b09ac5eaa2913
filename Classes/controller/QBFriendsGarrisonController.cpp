#include "controller/QBFriendsGarrisonController.h"

#include "engine/base/Log.h"

QBFriendsGarrisonController* QBFriendsGarrisonController::getInstance()
{
    static auto* instance = new QBFriendsGarrisonController();
    return instance;
}

void QBFriendsGarrisonController::retDataFromServer(ValueDict* /*data*/)
{
    PENDING();
}

float QBFriendsGarrisonController::getEffectByNum(int /*effect*/)
{
    PENDING();
    return 0;
}

QBFriendsGarrisonInfo* QBFriendsGarrisonController::getFriendByBuild(FunBuildInfo* /*building*/)
{
    PENDING();
    return nullptr;
}

QBFriendsGarrisonInfo* QBFriendsGarrisonController::getFriendByBuildType(int /*buildType*/)
{
    PENDING();
    return nullptr;
}

QBFriendsGarrisonInfo* QBFriendsGarrisonController::getFriendByUid(const std::string& /*friendUid*/)
{
    PENDING();
    return nullptr;
}

bool QBFriendsGarrisonController::isInGarrison(const std::string& /*friendUid*/)
{
    PENDING();
    return false;
}
