/*
 * Turns news of the monster siege into a text that rolls over the screen. The "type" in the
 * message picks the text, and the announcement also stores the siege's start and end in
 * ActivityController's m_monsterSiege. The routes object enters the handler for PushBase at load
 * time.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Net/push/PushBase.h"
#include "Net/push/RollingNotice.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"

namespace
{
// These are the values of "type" in the server's message, so they can't be renumbered here alone.
enum SiegeNews
{
    announced = 1,
    ofMonster = 2,
    ofAlliance = 3
};

std::string ownAllianceName()
{
    return player().isInAlliance() ? player().allianceInfo.name : "";
}

struct MonsterAttackPush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        AllianceActivityInfo& siege = ActivityController::getInstance()->m_monsterSiege;
        std::string text;
        switch (params->getInt("type"))
        {
        case announced:
            text = localText("133044", {ownAllianceName()});
            readWorldTime(params, "siegeST", siege.siegeST);
            readWorldTime(params, "siegeET", siege.siegeET);
            break;
        case ofMonster:
            text = localText("133047", {CCCommonUtils::getNameById(params->getText("id"))});
            break;
        case ofAlliance:
            text = localText("133048", {ownAllianceName()});
            break;
        }
        // A type outside the enum leaves the text empty, and then no notice is shown.
        if (!text.empty())
            showRollingNotice(text, FlyHintType::general, 59);
    }
};

const PushRoutes routes = {
    {"push.monster.attack", MonsterAttackPush::handleResponse},
};
} // namespace
