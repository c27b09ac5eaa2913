#include "Ext/CCCommonUtils.h"
#include "Net/push/PushBase.h"
#include "controller/SeaMonsterController.h"
#include "engine/base/ValueDict.h"

namespace
{
struct SeaMonsterInfoPush
{
    static void handleResponse(ValueDict* message)
    {
        if (!message)
            return;
        if (ValueArray* list = CCCommonUtils::castDict(message->get("params"))->getArray("list"))
            SeaMonsterController::getInstance()->initSeaMonsterInfo(list);
    }
};

struct SeaMonsterHpPush
{
    static void handleResponse(ValueDict* message)
    {
        if (message)
            SeaMonsterController::getInstance()->updateMonsterHP(
                CCCommonUtils::castDict(message->get("params")));
    }
};

struct SeaMonsterRewardPush
{
    static void handleResponse(ValueDict* message)
    {
        if (message)
            SeaMonsterController::getInstance()->reward(CCCommonUtils::castDict(message->get("params")));
    }
};

const PushRoutes routes = {
    {"push.AllianceKraken.info", SeaMonsterInfoPush::handleResponse},
    {"push.hp.sync", SeaMonsterHpPush::handleResponse},
    {"push.kraken.reward", SeaMonsterRewardPush::handleResponse},
};
} // namespace
