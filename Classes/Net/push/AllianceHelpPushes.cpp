/*
 * Keeps help requests, reward counts and the alliance shop in step with the server's pushes. The
 * table at the end ties the push keys to static handlers, which read the params and write them
 * into shared state: AllianceManager, the player's own AllianceInfo, the tools and the work
 * queues. Where a notice follows, it is posted after the state has changed, so that views read the
 * new values. The handlers live in an unnamed namespace and are therefore types of their own,
 * apart from classes of the same name elsewhere.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/command/AllianceHelpCommands.h"
#include "Net/push/PushBase.h"
#include "controller/AllianceManager.h"
#include "controller/FunBuildController.h"
#include "controller/QueueController.h"
#include "controller/ScienceController.h"
#include "engine/base/BoxedValue.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "model/ServerTime.h"
#include "model/ToolInfo.h"

namespace
{
/** Beginners below it are helped without the player's doing. */
constexpr int lowestLevelToAsk = 4;

// Tells the player who has helped, in words that depend on the kind of work. A push without a
// helper's name, or with another type, shows nothing.
void tellWhoHelped(const ValueDict* params)
{
    const std::string helper = params->getText("helpName");
    if (helper.empty())
        return;
    // Looked up only when called, as the hint about healing does not name the work.
    const auto work = [params] { return CCCommonUtils::getNameById(params->getText("itemId")); };
    switch (params->getInt("type"))
    {
    case QueueInfo::building:
        return hint("115094", {helper, std::to_string(params->getInt("level")), work()});
    case QueueInfo::research:
    case QueueInfo::forging:
        return hint("115092", {helper, work()});
    case QueueInfo::healing:
        return hint("115093", {helper});
    default:
        return;
    }
}

// The new end is written first, because followJob is given the queue itself. The notice then names
// the queue by its key.
void moveEnd(QueueInfo& queue, int end)
{
    queue.updateTime = end;
    QueueController::getInstance()->followJob(queue);
    post(FunBuildController::checkTime, wholeOf(queue.key));
}

// The push knows the queue by its uuid, whereas the map is keyed by another id, hence the search.
// An unknown uuid changes nothing. The "updateTime" of the push is the new end of the work, not
// the length of time saved.
void shortenQueue(const ValueDict* params)
{
    const std::string uuid = params->getText("queueId");
    // Bound by reference, so that moveEnd changes the shared queue and not a copy.
    for (auto& [qid, queue] : GlobalData::shared()->queueMap)
        if (queue.uuid == uuid)
            return moveEnd(queue, worldTimeIn(params, "updateTime"));
}

/** Nobody has tapped, so nobody hears of a lost one. */
class HelpByItself : public AllianceRenderHelpCommand
{
public:
    using AllianceRenderHelpCommand::AllianceRenderHelpCommand;
    void handleNoReply() override {}
};

struct AlliacnePushHelpNew
{
    static void handleResponse(ValueDict* message)
    {
        ValueDict* params = PushBase::paramsOrEmpty(message);
        // The player's own request, or one that comes while the player is in no alliance, is not
        // listed; only the notice at the end goes out for it.
        if (player().isInAlliance() && params->getText("senderId") != player().uid)
        {
            const std::string helpId = params->getText("helpId");
            // A sender at level 3 is helped at once, one at level 4 is put on the list for the
            // player to answer.
            if (params->getInt("mainLv") < lowestLevelToAsk)
            {
                // Noted as answered instead of being listed. The return below also skips both
                // notices, so the views hear nothing of this request.
                AllianceManager::getInstance()->noteHelpAnswered(helpId);
                return (new HelpByItself(helpId))->sendAndRelease();
            }
            AllianceManager::getInstance()->addHelpRequest(helpId);
            // Sent only when the list has grown, while the notice below carries the params of the
            // request itself.
            post(AllianceManager::helpNumChange);
        }
        post(AllianceManager::newHelp, params);
    }
};

struct AlliacnePushHelpUpdate
{
    static void handleResponse(ValueDict* message)
    {
        ValueDict* params = PushBase::paramsOrEmpty(message);
        // Help for the player's own request shortens the queue. For a request of someone else only
        // its end matters: at 5 of 5 helpers it is closed, at 4 of 5 it stays.
        if (params->getText("senderId") == player().uid)
        {
            tellWhoHelped(params);
            shortenQueue(params);
        }
        else if (params->getInt("nowCount") >= params->getInt("maxCount"))
        {
            AllianceManager::getInstance()->endHelpRequest(params->getText("helpId"));
        }
        // Both notices go out in either case, after the queue or the list has been changed.
        post(AllianceManager::helpAnswered, params);
        post(AllianceManager::helpNumChange);
    }
};

struct PushAllianceScience
{
    static void handleResponse(ValueDict* message)
    {
        ScienceController::getInstance()->pushUpdateAllInfo(PushBase::paramsOrEmpty(message));
    }
};

struct AlliacnePushSignRewardCount
{
    static void handleResponse(ValueDict* message)
    {
        // The push brings the whole count, which replaces the old one and is not added to it. The
        // other counts below work the same way.
        AllianceInfo::own().allianceWageNum = PushBase::paramsOrEmpty(message)->getInt("allianceWageNum");
        post(AllianceManager::dailyProgress);
    }
};

struct AlliacnePushDailyActRewardCount
{
    static void handleResponse(ValueDict* message)
    {
        AllianceInfo::own().allianceActiveRewardNum =
            PushBase::paramsOrEmpty(message)->getInt("allianceActiveRewardNum");
        // This count is announced with the notice for help numbers, not with the one for daily
        // progress.
        post(AllianceManager::helpNumChange);
    }
};

struct AlliacnePushDailyActGroupRewardCount
{
    static void handleResponse(ValueDict* message)
    {
        AllianceInfo::own().allianceActiveGroupMissionNum =
            PushBase::paramsOrEmpty(message)->getInt("allianceActiveGroupMissionNum");
        post(AllianceManager::dailyProgress);
    }
};

struct AlliacnePushDailycontrbutionPerson
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOrEmpty(message);
        AllianceInfo::own().allianceCurrentContribution = params->getInt("allianceCurrentContribution");
        AllianceInfo::own().allianceContributionRewardNum = params->getInt("allianceContributionRewardNum");
        // Two notices, because this push changes both the contribution and a count of rewards.
        post(AllianceManager::dailyProgress);
        post(AllianceManager::helpNumChange);
    }
};

struct AllianceShopPush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOrEmpty(message);
        AllianceInfo& alliance = AllianceInfo::own();
        // A push about another alliance is dropped; otherwise its points and stock would overwrite
        // those of the player's own.
        if (params->getText("allianceId") != alliance.uid)
            return;
        // The number is what is left in stock, not the amount bought.
        toolOf(params->getInt("goodsId")).allianceStock = params->getInt("num");
        alliance.alliancepoint = params->getInt("alliancePoint");
    }
};

/** How often the player has contributed. The server has no key for it yet. */
struct AlliacnePushDailycontrPresonCount
{
    static void handleResponse(ValueDict* message)
    {
        AllianceInfo::own().allianceContributionNum =
            PushBase::paramsOrEmpty(message)->getInt("allianceContributionNum");
        post(AllianceManager::dailyProgress);
    }
};

// The keys must be spelled as the server sends them; the one for the shop has no "push." in front.
const PushRoutes routes = {
    {"push.al.help.update", AlliacnePushHelpUpdate::handleResponse},
    {"push.al.help.new", AlliacnePushHelpNew::handleResponse},
    {"push.al.science", PushAllianceScience::handleResponse},
    {"al.shop.update", AllianceShopPush::handleResponse},
    {"push.al.active", AlliacnePushDailyActRewardCount::handleResponse},
    {"push.al.sign", AlliacnePushSignRewardCount::handleResponse},
    {"push.al.contribution.cur", AlliacnePushDailycontrbutionPerson::handleResponse},
    {"push.al.active.mission", AlliacnePushDailyActGroupRewardCount::handleResponse},
};
} // namespace
