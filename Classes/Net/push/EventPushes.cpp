#include "Net/push/EventPushes.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Net/push/PushBase.h"
#include "controller/ActivityController.h"
#include "controller/ChristmasActController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "view/popup/dialogs/YesNoDialog.h"

void ActivityPush::handleResponse(ValueDict* message)
{
    if (ValueDict* params = PushBase::paramsOf(message))
        ActivityController::getInstance()->addActivity(params);
}

void ActivityScorePush::handleResponse(ValueDict* message)
{
    const ValueDict* params = CCCommonUtils::castDict(message->get("params"));
    ActivityController::getInstance()->updateCurrentEvent(CCCommonUtils::castDict(params->get("scoreAct")));
    post(ActivityController::updateActivityEvent);
}

void WorldActivityPush::handleResponse(ValueDict* message)
{
    if (const ValueDict* params = PushBase::paramsOf(message))
        WorldController::getInstance()->updateWorldActivityTime(params);
}

void AdRewardPush::handleResponse(ValueDict* message)
{
    if (message && !GuideController::share()->isInTutorial())
        YesNoDialog::showConfirmCloseAllView(localText("114134"), localText("confirm"));
}

void ChristmasPush::handleResponse(ValueDict* message)
{
    if (ValueDict* params = PushBase::paramsOf(message))
        ChristmasActController::getInstance()->pushSocksMsg(params);
}

static const PushRoutes routes = {
    {"push.adreward", AdRewardPush::handleResponse},
    {"act.score.gcm", ActivityPush::handleResponse},
    {"push.score.update", ActivityScorePush::handleResponse},
    {"push.act.time", WorldActivityPush::handleResponse},
    {"push.sock.new", ChristmasPush::handleResponse},
};
