#include "Net/push/KingdomPushes.h"

#include "Net/push/PushBase.h"
#include "engine/base/Log.h"

void PushKingdomKing::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void PushKingdomName::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void PushKingdomBanner::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void PushKingdomRes::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void PushKingdomWinner::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void PushKingdomThroneOwne::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void PushKingdomThroneOwnerCountdown::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void PushKingdomThronePic::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void OfficerAddPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void OfficerClearPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

static const PushRoutes routes = {
    {"push.kingdom.name", PushKingdomName::handleResponse},
    {"push.kingdom.officer.cls", OfficerClearPush::handleResponse},
    {"push.kingdom.officer.add", OfficerAddPush::handleResponse},
    {"push.kingdom.king", PushKingdomKing::handleResponse},
    {"push.kingdom.throne.owner", PushKingdomThroneOwne::handleResponse},
    {"push.kingdom.throne.owner.countdown", PushKingdomThroneOwnerCountdown::handleResponse},
    {"push.kingdom.winner", PushKingdomWinner::handleResponse},
    {"push.kingdom.throne.pic", PushKingdomThronePic::handleResponse},
    {"push.kingdom.banner", PushKingdomBanner::handleResponse},
    {"push.kingdom.res", PushKingdomRes::handleResponse},
};
