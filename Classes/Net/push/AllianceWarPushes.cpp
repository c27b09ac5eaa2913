/*
 * Turns alliance war pushes into notices and stored map points. The table at the end pairs a push
 * key with a static handler, which takes its data through PushBase and passes the news on with
 * post(). The handlers share no state of their own; the rally and leader points live in
 * AllianceInfo::own().
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/push/PushBase.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "model/GlobalData.h"
#include "view/guiExt/FlySystemUpdateHint.h"

namespace
{
struct PushAllianceFightBulletin
{
    static void handleResponse(ValueDict* /*message*/)
    {
        // The bulletin asks for its battles when it opens.
    }
};

struct PushAllianceMarchSpd
{
    static void handleResponse(ValueDict* message)
    {
        post(AllianceManager::arrivalChange, PushBase::paramsOrEmpty(message));
    }
};

struct AlliacneMarkLinePush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOrEmpty(message);
        // Without an alliance the points are not stored, yet the notice below still goes out.
        if (player().isInAlliance())
        {
            AllianceInfo::own().rallyPoint = params->getInt("rallyPoint");
            AllianceInfo::own().leaderPoint = params->getInt("leaderPoint");
        }
        // Posted after both points are written, so a listener that reads them finds the new
        // values.
        post(AllianceManager::markLineChange);
    }
};

/** A line on the alliance's event for the rolling banner. The server has no key for it yet. */
struct PushAllianceActivityMsg
{
    static void handleResponse(ValueDict* message)
    {
        static constexpr const char* texts[] = {"133044", "133045", "133046", "133047", "133048"};
        constexpr double shownMilliseconds = 60000;
        const int type = PushBase::paramsOrEmpty(message)->getInt("type");
        // Type 2 picks "133046"; -1 or 5 lies outside the five texts and gives an empty line.
        const std::string line =
            type >= 0 && type < std::ssize(texts) ? localText(texts[type], {"", ""}) : "";
        // serverTime() is scaled from seconds to milliseconds: 1000 becomes 1000000, and the hint
        // ends at 1060000.
        const double endTime = serverTime() * 1000.0 + shownMilliseconds;
        CCCommonUtils::flySystemUpdateHint(endTime, true, line, FlyHintType::kingdom);
    }
};

const PushRoutes routes = {
    {"push.al.fight.bulletin", PushAllianceFightBulletin::handleResponse},
    {"push.alliance.march.spd", PushAllianceMarchSpd::handleResponse},
    {"push.rally.point", AlliacneMarkLinePush::handleResponse},
};
} // namespace
