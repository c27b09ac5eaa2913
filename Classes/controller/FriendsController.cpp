#include "controller/FriendsController.h"

#include "engine/base/Log.h"

FriendsController* FriendsController::getInstance()
{
    static auto* instance = new FriendsController();
    return instance;
}

void FriendsController::purgeData()
{
    PENDING();
}

void FriendsController::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void FriendsController::startGetFriendsData()
{
    PENDING();
}

void FriendsController::checkHasNewApplyForMe()
{
    PENDING();
}
