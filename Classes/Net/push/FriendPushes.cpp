/*
 * Routes pushes about friends. The two mine pushes have handlers here, which show a hint and
 * update SocialController or the list of mine friends; the contact and invitation pushes go
 * straight to their controllers through PushBase::to.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/push/PushBase.h"
#include "controller/ActivityController.h"
#include "controller/FriendsController.h"
#include "controller/InvitedFriendsListController.h"
#include "controller/SocialController.h"

namespace
{
struct MineHelpPush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        SocialController* mine = SocialController::getInstance();
        // A help push with time 0, or one that comes while the mine rests, adds no miner. The hint
        // below doesn't depend on this.
        if (params->getDouble("time") != 0 && !mine->isResting())
            ++mine->miner;
        if (const std::string name = params->getText("name"); !name.empty())
            hint("107075", {name});
    }
};

struct MineCallHelpPush
{
    static void handleResponse(ValueDict* message)
    {
        ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        if (const std::string name = params->getText("fbName"); !name.empty())
            hint("107076", {name});

        const std::string caller = params->getText("fId");
        // The hint needs only a name, but marking needs an id: an empty one would match entries
        // that have no "fId".
        if (caller.empty())
            return;
        // The loop runs on after a match, so each entry with this id is marked.
        for (ValueDict* entry : recordsOf(ActivityController::getInstance()->m_mineFriends))
        {
            if (entry->getText("fId") == caller)
                entry->set("help", "1");
        }
        // Posted after the marking, so listeners find "help" already set.
        post(SocialController::helpChange, params);
    }
};

const PushRoutes routes = {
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
} // namespace
