#include "Net/push/AllianceWarPushes.h"

#include "Net/push/PushBase.h"
#include "engine/base/Log.h"

void PushAllianceFightBulletin::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void PushAllianceMarchSpd::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void AlliacneMarkLinePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

static const PushRoutes routes = {
    {"push.al.fight.bulletin", PushAllianceFightBulletin::handleResponse},
    {"push.alliance.march.spd", PushAllianceMarchSpd::handleResponse},
    {"push.rally.point", AlliacneMarkLinePush::handleResponse},
};
