/*
 * Routes three sea monster pushes to SeaMonsterController: the list, the hit points and the
 * reward. The handlers keep nothing themselves and do nothing without a message.
 */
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
        // Without a "list" the controller isn't called, so what it holds stays as it was.
        if (ValueArray* list = message->dict("params")->getArray("list"))
            SeaMonsterController::getInstance()->initSeaMonsterInfo(list);
    }
};

// Passes on the whole params; the controller picks out what it needs.
struct SeaMonsterHpPush
{
    static void handleResponse(ValueDict* message)
    {
        if (message)
            SeaMonsterController::getInstance()->updateMonsterHP(message->dict("params"));
    }
};

struct SeaMonsterRewardPush
{
    static void handleResponse(ValueDict* message)
    {
        if (message)
            SeaMonsterController::getInstance()->reward(message->dict("params"));
    }
};

const PushRoutes routes = {
    {"push.AllianceKraken.info", SeaMonsterInfoPush::handleResponse},
    {"push.hp.sync", SeaMonsterHpPush::handleResponse},
    {"push.kraken.reward", SeaMonsterRewardPush::handleResponse},
};
} // namespace
