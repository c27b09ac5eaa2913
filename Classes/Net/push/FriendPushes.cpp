#include "Net/push/FriendPushes.h"

#include "Net/push/PushBase.h"
#include "controller/FriendsController.h"
#include "controller/InvitedFriendsListController.h"
#include "engine/base/Log.h"

void MineHelpPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void MineCallHelpPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

static const PushRoutes routes = {
    {"mine.help.push", MineHelpPush::handleResponse},
    {"mine.call.push", MineCallHelpPush::handleResponse},
    {"push.invite.update", PushBase::to<InvitedFriendsListController>},
    {"push.contact.accepted", PushBase::to<FriendsController>},
    {"push.contact.apply", PushBase::to<FriendsController>},
    {"push.contact.delete", PushBase::to<FriendsController>},
    {"push.contact.up", PushBase::to<FriendsController>},
    {"push.contact.add", PushBase::to<FriendsController>},
    {"push.contact.change", PushBase::to<FriendsController>},
};
