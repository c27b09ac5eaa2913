#include "Net/push/AllianceHelpPushes.h"

#include "Net/push/PushBase.h"
#include "engine/base/Log.h"

void AlliacnePushHelpNew::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void AlliacnePushHelpUpdate::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void PushAllianceScience::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void AlliacnePushSignRewardCount::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void AlliacnePushDailyActRewardCount::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void AlliacnePushDailyActGroupRewardCount::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void AlliacnePushDailycontrbutionPerson::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void AllianceShopPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

static const PushRoutes routes = {
    {"push.al.help.update", AlliacnePushHelpUpdate::handleResponse},
    {"push.al.help.new", AlliacnePushHelpNew::handleResponse},
    {"push.al.science", PushAllianceScience::handleResponse},
    {"al.shop.update", AllianceShopPush::handleResponse},
    {"push.al.active", AlliacnePushDailyActRewardCount::handleResponse},
    {"push.al.sign", AlliacnePushSignRewardCount::handleResponse},
    {"push.al.contribution.cur", AlliacnePushDailycontrbutionPerson::handleResponse},
    {"push.al.active.mission", AlliacnePushDailyActGroupRewardCount::handleResponse},
};
