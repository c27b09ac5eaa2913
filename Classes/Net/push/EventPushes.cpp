#include "Net/push/EventPushes.h"

#include "Net/push/PushBase.h"
#include "engine/base/Log.h"

void ActivityPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void ActivityScorePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WorldActivityPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void AdRewardPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void ChristmasPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

static const PushRoutes routes = {
    {"push.adreward", AdRewardPush::handleResponse},
    {"act.score.gcm", ActivityPush::handleResponse},
    {"push.score.update", ActivityScorePush::handleResponse},
    {"push.act.time", WorldActivityPush::handleResponse},
    {"push.sock.new", ChristmasPush::handleResponse},
};
