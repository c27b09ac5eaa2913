/*
 * Routes five event pushes to the controllers that keep their data. Most handlers unwrap the
 * parameters with PushBase::paramsOf and drop a push that has none. The score push also posts a
 * notice, and the advertisement push opens a dialog instead of changing data.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Net/push/PushBase.h"
#include "controller/ActivityController.h"
#include "controller/ChristmasActController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "view/popup/dialogs/YesNoDialog.h"

namespace
{
/** A contest has begun. */
struct ActivityPush
{
    static void handleResponse(ValueDict* message)
    {
        if (ValueDict* params = PushBase::paramsOf(message))
            ActivityController::getInstance()->addActivity(params);
    }
};

/** The score event has changed. */
struct ActivityScorePush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = message->dict("params");
        // The controller takes the new score before the notice goes out, so that listeners who
        // read it find the new state.
        ActivityController::getInstance()->updateCurrentEvent(params->dict("scoreAct"));
        post(ActivityController::updateActivityEvent);
    }
};

/** New times of an event of the world map. */
struct WorldActivityPush
{
    static void handleResponse(ValueDict* message)
    {
        if (const ValueDict* params = PushBase::paramsOf(message))
            WorldController::getInstance()->updateWorldActivityTime(params);
    }
};

/** An advertisement has earned a reward. */
struct AdRewardPush
{
    static void handleResponse(ValueDict* message)
    {
        // The message is tested for null but not read, as the dialog's texts are local. During the
        // tutorial the push is dropped, since the dialog closes all views and would break into the
        // guide.
        if (message && !GuideController::share()->isInTutorial())
            YesNoDialog::showConfirmCloseAllView(localText("114134"), localText("confirm"));
    }
};

/** News and gifts of the festival. */
struct ChristmasPush
{
    static void handleResponse(ValueDict* message)
    {
        if (ValueDict* params = PushBase::paramsOf(message))
            ChristmasActController::getInstance()->pushSocksMsg(params);
    }
};

const PushRoutes routes = {
    {"push.adreward", AdRewardPush::handleResponse},
    {"act.score.gcm", ActivityPush::handleResponse},
    {"push.score.update", ActivityScorePush::handleResponse},
    {"push.act.time", WorldActivityPush::handleResponse},
    {"push.sock.new", ChristmasPush::handleResponse},
};
} // namespace
