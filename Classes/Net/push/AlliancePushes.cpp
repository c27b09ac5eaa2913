/*
 * Applies the server's pushes about the player's membership: joining, leaving, the end of the
 * alliance, its leader, ranks, counts, points and events. The table at the end ties the push keys
 * to static handlers, which write to the player's own AllianceInfo or pass the data to a
 * controller. Some then post a notice, others change the state silently, so views see those values
 * only when they next read them. Joining and leaving also open a window, and their steps depend on
 * their order.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/command/AllianceAdminCommands.h"
#include "Net/push/PushBase.h"
#include "controller/ActivityController.h"
#include "controller/AllianceManager.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/SeaMonsterController.h"
#include "controller/WorldController.h"
#include "model/GlobalData.h"
#include "scene/SceneTransition.h"
#include "view/popup/alliance/AllianceJoinPushPopupView.h"
#include "view/popup/dialogs/YesNoDialog.h"

namespace
{
struct AllianceJoinPush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOrEmpty(message);
        AllianceManager* manager = AllianceManager::getInstance();
        // Must come first: the check and the alliance's name below rely on the membership that
        // this sets up.
        manager->enterAlliance(params->dict("alliance"));
        openNews(AllianceJoinPushPopupView::create());
        // The join is shared only if the player now counts as a member; otherwise there would be
        // no name to give.
        if (player().isInAlliance())
        {
            ValueArray* words = ValueArray::create();
            words->add(player().allianceInfo.name);
            ActivityController::getInstance()->facebookPostMethod("join_alliance", words);
        }

        // The days of signing in come in a record of their own beside the alliance. The days of
        // the month and the reward log are kept as text, the current day as a number.
        const ValueDict* signIn = params->dict("userforal");
        player().monthSignDays = signIn->getText("thismonthsigndays");
        player().currentDay = signIn->getInt("currentday");
        player().allianceSignRewardLog = signIn->getText("alsignrewardlog");

        // The notices wait until the membership and the sign-in data are stored.
        post(AllianceManager::markLineChange);
        manager->enterAllianceChat();
        post(SeaMonsterController::refreshList);
    }
};

struct AllianceLeavelPush
{
    static void handleResponse(ValueDict* /*message*/)
    {
        // The same clean-up that the exit command offers, so both ways out leave the same state.
        // It runs before the dialog that closes the other views.
        AllianceExitCommand::endMembership();
        YesNoDialog::showConfirmCloseAllView(localText("115098"), localText("confirm"));
    }
};

struct AllianceDismissPush
{
    static void handleResponse(ValueDict* /*message*/)
    {
        WorldController::getInstance()->cleanMyZoneInfo(); // found by the tag that is forgotten next
        AllianceExitCommand::endMembership();
        YesNoDialog::showConfirmCloseAllView(localText("115097"), localText("confirm"));
    }
};

struct PushAllianceUpdate
{
    static void handleResponse(ValueDict* message)
    {
        AllianceInfo::own().updateAllianceInfo(PushBase::paramsOrEmpty(message)->dict("alliance"));
    }
};

struct PushAllianceLeaderTrans
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* data = PushBase::paramsOrEmpty(message)->dict("alliance");
        AllianceInfo& alliance = AllianceInfo::own();
        // The keys are spelled "learderName" and "learderUid" in the push, and reading depends on
        // that spelling.
        data->read("learderName", alliance.leaderName);
        // The rank is raised only when the push brings a uid and it is the player's. When someone
        // else becomes leader, the player's rank stays as it is here; the push "player.rank" sets
        // it.
        if (data->read("learderUid", alliance.leaderUid) && alliance.leaderUid == player().uid)
            alliance.rank = AllianceInfo::leaderRank;
        data->read("curMember", alliance.curMember);
    }
};

struct PushAllianceNum
{
    static void handleResponse(ValueDict* message)
    {
        constexpr int wars = 0;
        const ValueDict* params = PushBase::paramsOrEmpty(message);
        // The kind to look for is 0, so the presence of "t" is checked first; a missing number
        // could otherwise pass for it.
        if (!params->has("t") || params->getInt("t") != wars)
            return;
        AllianceInfo::own().militaryNum = params->getInt("n");
        post(AllianceManager::militaryNumChange);
    }
};

struct PushPlayerAllianceRank
{
    static void handleResponse(ValueDict* message)
    {
        PushBase::paramsOrEmpty(message)->read("rank", AllianceInfo::own().rank);
    }
};

struct AllianceApplyNumPush
{
    static void handleResponse(ValueDict* message)
    {
        // The push brings the full number of applications, which replaces the old one. Without
        // "num" nothing is announced.
        if (PushBase::paramsOrEmpty(message)->read("num", AllianceInfo::own().applyCount))
            post(AllianceManager::applyNumChange);
    }
};

struct AllianceApplyHandleNumPush
{
    // An application that has been dealt with is read the same way as a new one, from the number
    // in "num".
    static void handleResponse(ValueDict* message) { AllianceApplyNumPush::handleResponse(message); }
};

struct AlliancePointPush
{
    static void handleResponse(ValueDict* message)
    {
        AllianceInfo::own().alliancepoint = PushBase::paramsOrEmpty(message)->getInt("alliancePoint");
    }
};

struct AllianceEventPush
{
    static void handleResponse(ValueDict* message)
    {
        // Merged before the notice, so the event is there when the views look for it.
        AllianceManager::getInstance()->mergeEvent(PushBase::paramsOrEmpty(message));
        post(AllianceManager::eventAdded);
    }
};

struct AllianceZoneOpenPush
{
    static void handleRecieve(ValueDict* /*message*/)
    {
        constexpr int allianceZone = 9986;
        // Only the id is handed over here, and nothing of the message is read.
        FunBuildController::getInstance()->setDelayOpenTileID(allianceZone);
    }
};

// The key "push.newplayer.addal" has no handler here: PushBase::to passes it to AllianceManager.
const PushRoutes routes = {
    {"push.al.join", AllianceJoinPush::handleResponse},
    {"push.al.update", PushAllianceUpdate::handleResponse},
    {"push.al.leave", AllianceLeavelPush::handleResponse},
    {"push.al.dismiss", AllianceDismissPush::handleResponse},
    {"push.al.leader.trans", PushAllianceLeaderTrans::handleResponse},
    {"player.rank", PushPlayerAllianceRank::handleResponse},
    {"push.alliance.num", PushAllianceNum::handleResponse},
    {"push.alliance.apply", AllianceApplyNumPush::handleResponse},
    {"push.alliance.apply.handle", AllianceApplyHandleNumPush::handleResponse},
    {"al.point.push", AlliancePointPush::handleResponse},
    {"push.al.event", AllianceEventPush::handleResponse},
    {"push.newplayer.addal", PushBase::to<AllianceManager>},
    {"push.open.alliancezone", AllianceZoneOpenPush::handleRecieve},
};
} // namespace
