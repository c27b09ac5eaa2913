#include "Net/push/PushUserOff.h"

#include "Net/push/PushBase.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "engine/action/CallActions.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "engine/base/WeakNode.h"
#include "engine/director/Director.h"
#include "view/popup/YesNoDialog.h"

namespace
{
/** False while no dialog shows: the shell's chat window must close first. */
bool sayGoodbye(const char* text, const char* button)
{
    static WeakNode shown;
    if (shown)
    {
        LOG_INFO("the session has ended already");
        return true;
    }
    shown = YesNoDialog::showVariableTitle(
        localText(text), VoidCallback::create(GameController::getInstance(), &GameController::quitGame),
        localText(button), true);
    return static_cast<bool>(shown);
}

void endSession(const char* text, const char* button)
{
    // Not before the dialog is there: a pause would also stop the timer that waits for the chat window.
    if (sayGoodbye(text, button))
        Director::shared()->pause();
}
} // namespace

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
