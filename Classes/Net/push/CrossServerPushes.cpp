/*
 * Shows the news of battles between kingdoms and keeps the winning streaks on the world map
 * current. The table at the end leads from a push key to its handler. Two handlers build a text
 * from the params and show it as a rolling notice, one writes streaks to the world tiles and
 * refreshes the map, and one passes the push on as a notice for leaving.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Net/push/PushBase.h"
#include "Net/push/RollingNotice.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "model/NameAndPortrait.h"
#include "scene/world/WorldMapView.h"

namespace
{
/** "(OAK)Ada#3", of the side "src" or "dst". */
std::string sideText(const ValueDict* params, const std::string& side)
{
    return nameWithAlliance(params->getText(side + "Abbr"), params->getText(side + "Name")) + "#" +
           params->getText(side + "ServerId");
}

void setStreak(int index, int wins)
{
    // A tile that is not loaded is skipped, so its streak is not kept for later.
    if (WorldCityInfo* tile = WorldController::getInstance()->findTile(index))
        tile->winNum = wins;
}

struct CKFWarInfoPush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        const Point tile = WorldController::getPointByIndex(params->getInt("pointId"));
        // The point index is turned into readable coordinates, for example "(120,45)".
        const std::string place = CCCommonUtils::format("(%s,%s)", CC_ITOA(tile.x), CC_ITOA(tile.y));
        const std::string player = nameWithAlliance(params->getText("abbr"), params->getText("name"));
        const std::string kingdom = "#" + params->getText("serverId");
        const std::string wins = std::to_string(params->getInt("streakNum"));
        const std::string office = params->getText("positionId");
        // An empty office is not looked up. An office without a name also gives an empty title,
        // and so the plain text.
        const std::string title = office.empty() ? "" : CCCommonUtils::getNameById(office);
        // The two texts take their parts differently. Ada of kingdom 3 is one part, "Ada#3", in
        // the plain text; with a title, "#3", the title and "Ada" are separate, so the title can
        // stand between them.
        showRollingNotice(title.empty() ? localText("138127", {player + kingdom, wins, place})
                                        : localText("138129", {kingdom, title, player, wins, place}),
                          FlyHintType::general);
    }
};

struct CKFWorldWarInfoPush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        const int attacker = params->getInt("srcPoint");
        const int defender = params->getInt("dstPoint");
        // Both streaks are stored before the map is told, because updateWinNum gets only the
        // tile's index and not the count.
        setStreak(attacker, params->getInt("srcStreakNum"));
        setStreak(defender, params->getInt("dstStreakNum"));
        // There may be no world map on screen; the tiles then still keep their new counts.
        if (WorldMapView* map = WorldMapView::instance())
        {
            map->updateWinNum(attacker);
            map->updateWinNum(defender);
        }
    }
};

struct CKFWarWinEndPush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        // The streak's own entry names the text to use, so different streaks can end with
        // different words.
        const std::string textId = CCCommonUtils::getPropById(params->getText("streakId"), "shut_down_desc");
        const std::string text = localText(textId, {sideText(params, "src"), sideText(params, "dst")});
        // No notice is shown if the lookup yields no text.
        if (!text.empty())
            showRollingNotice(text, FlyHintType::general);
    }
};

struct PushLeaveCrossServiceActivity
{
    static void handleResponse(ValueDict* message)
    {
        // The notice goes out even when the push has no params; listeners then get an empty set.
        post(ActivityController::leaveCkfServer, PushBase::paramsOrEmpty(message));
    }
};

// Keys are matched to handlers here and nowhere else in the code above, so a new push needs its
// own line.
const PushRoutes routes = {
    {"push.leave.ckf", PushLeaveCrossServiceActivity::handleResponse},
    {"push.win.streak", CKFWorldWarInfoPush::handleResponse},
    {"push.streak.all", CKFWarInfoPush::handleResponse},
    {"shut.down.streak", CKFWarWinEndPush::handleResponse},
};
} // namespace
