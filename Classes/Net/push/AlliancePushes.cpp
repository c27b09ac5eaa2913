#include "Net/push/AlliancePushes.h"

#include "Net/push/PushBase.h"
#include "controller/AllianceManager.h"
#include "controller/FunBuildController.h"
#include "engine/base/Log.h"

void AllianceJoinPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void AllianceLeavelPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void AllianceDismissPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void PushAllianceUpdate::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void PushAllianceLeaderTrans::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void PushAllianceNum::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void PushPlayerAllianceRank::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void AllianceApplyNumPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void AllianceApplyHandleNumPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void AlliancePointPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void AllianceEventPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void AllianceZoneOpenPush::handleRecieve(ValueDict* /*message*/)
{
    constexpr int allianceZone = 9986;
    FunBuildController::getInstance()->setDelayOpenTileID(allianceZone);
}

static const PushRoutes routes = {
    {"push.al.join", AllianceJoinPush::handleResponse},
    {"push.al.update", PushAllianceUpdate::handleResponse},
    {"push.al.leave", AllianceLeavelPush::handleResponse},
    {"push.al.dismiss", AllianceDismissPush::handleResponse},
    {"push.al.leader.trans", PushAllianceLeaderTrans::handleResponse},
    {"player.rank", PushPlayerAllianceRank::handleResponse},
    {"push.alliance.num", PushAllianceNum::handleResponse},
    {"push.alliance.apply", AllianceApplyNumPush::handleResponse},
    {"push.alliance.apply.handle", AllianceApplyHandleNumPush::handleResponse},
    {"al.point.push", AlliancePointPush::handleResponse},
    {"push.al.event", AllianceEventPush::handleResponse},
    {"push.newplayer.addal", PushBase::to<AllianceManager>},
    {"push.open.alliancezone", AllianceZoneOpenPush::handleRecieve},
};
