/*
 * Takes stamina changes from the server: a rollback, help from one alliance member, and the list
 * of help. New stamina values go to WorldController, the help list to its command. Without params
 * the handlers do nothing.
 */
#include "Ext/Everyday.h"
#include "Net/command/StaminaCommands.h"
#include "Net/push/PushBase.h"
#include "controller/WorldController.h"
#include "model/GlobalData.h"

namespace
{
struct StaminaRollbackPush
{
    static void handleResponse(ValueDict* message)
    {
        if (const ValueDict* params = PushBase::paramsOf(message))
            WorldController::getInstance()->resetStaime(params);
    }
};

struct AllianceStaminaHelpOnePush
{
    static void handleRecieve(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        // Outside an alliance the whole push is dropped, its stamina included.
        if (!params || !player().isInAlliance())
            return;
        // The stamina is optional: without it the hint below still shows.
        if (const ValueDict* stamina = params->getDict("stamina"))
            WorldController::getInstance()->resetStaime(stamina);
        const std::string amount = std::to_string(params->getInt("value"));
        // The text takes the helper's name first, then the amount: a "value" of 5 is passed as
        // "5".
        hint("7100201", {params->getText("name"), amount});
    }
};

struct AllianceStaminaHelpAllPush
{
    static void handleRecieve(ValueDict* message)
    {
        if (ValueDict* params = PushBase::paramsOf(message))
            StaminaAllianceHelpShowCommand::takeHelpList(params);
    }
};

const PushRoutes routes = {
    {"push.stamina.rollback", StaminaRollbackPush::handleResponse},
    {"push.someone.helpyou", AllianceStaminaHelpOnePush::handleRecieve},
    {"push.al.stamina.help", AllianceStaminaHelpAllPush::handleRecieve},
};
} // namespace
