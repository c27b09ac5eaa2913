#include "Net/push/StaminaPushes.h"

#include "Net/push/PushBase.h"
#include "engine/base/Log.h"

void StaminaRollbackPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void AllianceStaminaHelpOnePush::handleRecieve(ValueDict* /*message*/)
{
    PENDING();
}

void AllianceStaminaHelpAllPush::handleRecieve(ValueDict* /*message*/)
{
    PENDING();
}

static const PushRoutes routes = {
    {"push.stamina.rollback", StaminaRollbackPush::handleResponse},
    {"push.someone.helpyou", AllianceStaminaHelpOnePush::handleRecieve},
    {"push.al.stamina.help", AllianceStaminaHelpAllPush::handleRecieve},
};
