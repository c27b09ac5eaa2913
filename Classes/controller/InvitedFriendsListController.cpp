#include "controller/InvitedFriendsListController.h"

#include "engine/base/Log.h"

InvitedFriendsListController* InvitedFriendsListController::getInstance()
{
    static auto* instance = new InvitedFriendsListController();
    return instance;
}

void InvitedFriendsListController::purgeData()
{
    PENDING();
}

void InvitedFriendsListController::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void InvitedFriendsListController::endGetInvitedFriendsList(ValueDict* /*data*/)
{
    PENDING();
}

void InvitedFriendsListController::endGetInvitedFriendsListLimit(ValueDict* /*data*/)
{
    PENDING();
}
