#include "Net/push/SessionPushes.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Net/LogInData.h"
#include "Net/push/PushBase.h"
#include "controller/GameController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "engine/action/CallActions.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "engine/base/WeakNode.h"
#include "engine/director/Director.h"
#include "model/ServerTime.h"
#include "scene/LastScreen.h"
#include "scene/SceneTransition.h"
#include "view/guiExt/FlySystemUpdateHint.h"
#include "view/popup/dialogs/YesNoDialog.h"

void PushInit::handleResponse(ValueDict* message)
{
    ValueDict* params = PushBase::paramsOf(message);
    if (!params)
        return;
    post(loginInit);
    LogInData::shared()->take(params);
}

void PushInitError::handleResponse(ValueDict* message)
{
    if (message)
        post(loginInitError);
}

namespace
{
WeakNode shown; // the farewell

/** False while no dialog shows: the shell's chat window must close first. */
bool sayGoodbye(const char* text, const char* button)
{
    if (shown)
    {
        LOG_INFO("the session has ended already");
        return true;
    }
    // In a paused game all this would cover the button for ever, or keep the back key from it: a step, the
    // gate of a scene change, the picture before a scene that isn't ready, and a wait sign.
    GuideController::share()->removeGuidView();
    SceneTransition::abandon();
    LastScreen::abandon();
    GameController::getInstance()->removeWaitInterface();
    VoidCallback* quit = VoidCallback::create(GameController::getInstance(), &GameController::quitGame);
    YesNoDialog* dialog = YesNoDialog::showVariableTitle(localText(text), quit, localText(button), true);
    if (dialog)
        dialog->setNoCallback(quit); // of the back key: a paused game can only be left
    shown = dialog;
    return dialog;
}

void endSession(const char* text, const char* button)
{
    // No dialog opens below the shell's chat window, and a pause would stop the timer that waits for its end.
    if (ChatServiceGlintbox::isChatShowing)
        ChatServiceGlintbox::exitChatActivityFrom2dx();
    if (!sayGoodbye(text, button))
        return;
    Director::shared()->setVisitingScene(true); // a scene may be waiting for its sheets, which don't come now
    Director::shared()->pause();
}
} // namespace

bool hasSessionEnded()
{
    return static_cast<bool>(shown);
}

void PushUserOff::handleResponse(ValueDict* message)
{
    if (message)
        endSession("E100083", "confirm");
}

void PushUserKick::handleResponse(ValueDict* message)
{
    if (message)
        endSession("E100087", "confirm");
}

void PushUserGmOff::handleResponse(ValueDict* message)
{
    if (message)
        endSession("E100048", "105248");
}

void ServerStop::handleResponse(ValueDict* message)
{
    const ValueDict* params = PushBase::paramsOf(message);
    if (params && params->getInt("t") == 1)
        sayGoodbye("E100069", "confirm");
}

void SystemUpdatePush::handleResponse(ValueDict* message)
{
    const ValueDict* params = PushBase::paramsOf(message);
    if (!params)
        return;
    const double stop = params->getDouble("time"); // milliseconds
    const int left = secondsUntil(stop / 1000);
    if (left < 0)
    {
        LOG_WARN("the announced stop of the server is over");
        return;
    }
    CCCommonUtils::flySystemUpdateHint(stop, false, localText("105324", {std::to_string(left / 60)}),
                                       FlyHintType::maintenance);
}

static const PushRoutes routes = {
    {"init.error", PushInitError::handleResponse},
    {"init", PushInit::handleResponse},
    {"push.server.stop", ServerStop::handleResponse},
    {"user.same", PushUserOff::handleResponse},
    {"push.user.off", PushUserKick::handleResponse},
    {"push.user.gm.off", PushUserGmOff::handleResponse},
    {"push.server.tostop", SystemUpdatePush::handleResponse},
};
