/*
 * Keeps the warnings and the questions about the war between servers up to date. updateTime drives
 * it: it runs the fire and watch-tower checks, shows or hides the nodes that give way to them, and
 * then calls crossServerTip, which may ask the player to leave or to go on to the next round. A
 * time kept in the user defaults stops the round question from coming back too soon.
 * m_ckfLeaveData marks a leave question that is still to be settled: leaveCKFServer sets it, and
 * leaveCKFconfirm clears it and carries out the leaving.
 */
#include "view/popup/hud/UIComponent.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Net/command/CrossServerCommands.h"
#include "controller/ActivityController.h"
#include "controller/EnemyInfoController.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/GLThread.h"
#include "engine/base/ValueDict.h"
#include "engine/files/UserDefaults.h"
#include "model/ActivityEventObj.h"
#include "model/GlobalData.h"
#include "view/guiExt/FlySystemUpdateHint.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponentOpening.h"
#include "view/popup/lord/UserUpgradeView.h"
#include "view/popup/offers/RechargeACTVCell.h"

#include <algorithm>

// The two checks must come first, since the visibility of the warning nodes read below decides
// about the helper and the monster search.
void UIComponent::updateTime(float seconds)
{
    checkCityFire(seconds);
    checkWatchInfo(seconds);
    // What the warnings hid comes back with their end.
    const bool isWarned = m_fireNode->isVisible() || m_watchNode->isVisible();
    const int scene = SceneController::getInstance()->currentSceneId;
    m_helperNode->setVisible(!isWarned && scene == SceneController::sceneCity); // all that he offers is there
    m_findMonsterNode->setVisible(!isWarned && scene == SceneController::sceneWorld);
    resetKingsGiftNodePos();
    crossServerTip();
    // Who looks at another app closes the question, but the battle is over all the same.
    if (!isPopupOpen() && ActivityController::getInstance()->m_ckfLeaveData)
        leaveCKFconfirm();
}

// The watch-tower

void UIComponent::checkWatchInfo(float /*seconds*/)
{
    // Tags of the children of m_watchNode; a missing child is tolerated in both cases. This
    // glowTag is local and differs from the one for the resource slots.
    constexpr int iconTag = 88;
    constexpr int glowTag = 99;
    const int scene = SceneController::getInstance()->currentSceneId;
    // Stays false outside the city and the world, so that in other scenes the node is hidden and
    // its glow removed.
    bool isWarning = false;
    bool isSiege = false;
    if (scene == SceneController::sceneCity || scene == SceneController::sceneWorld)
    {
        EnemyInfoController* enemies = EnemyInfoController::getInstance();
        if (!enemies->m_enemyInfos.empty())
            enemies->checkEnemyData();
        const AllianceActivityInfo& siege = ActivityController::getInstance()->m_monsterSiege;
        // A siege counts until its end time, but warns by itself only with a start time above 0.
        // With siegeST at 0 and no enemies there is no warning; with enemies there is one, and it
        // carries the siege icon.
        isSiege = siege.siegeET > worldTime();
        isWarning = !enemies->m_enemyInfos.empty() || (isSiege && siege.siegeST > 0);
    }
    m_watchNode->setVisible(isWarning);
    if (isWarning)
    {
        CCCommonUtils::setNodeShow(false, 2, m_helperNode.getObject(), m_findMonsterNode.getObject());
        auto* icon = dynamic_cast<Sprite*>(m_watchNode->getChildByTag(iconTag));
        SpriteFrame* frame = CCLoadSprite::getSF(isSiege ? "icon_vudovide.png" : "icon_watchtower.png");
        if (icon && frame)
            icon->setDisplayFrame(frame);
    }

    Node* glow = m_watchNode->getChildByTag(glowTag);
    if (!glow)
        return;
    // The particle belongs to the plain enemy warning alone. It is added only to an empty glow
    // node, otherwise each update would stack another one.
    if (!isWarning || isSiege)
        glow->removeAllChildren();
    else if (glow->getChildrenCount() == 0)
        if (Node* particle = ParticleController::createParticle("Watchtower"))
        {
            particle->setPosition(10, 0);
            glow->addChild(particle);
        }
}

// The war between servers

static constexpr const char* recordTime = "crossServerRecordTime";
static constexpr int secondsOfHour = 3600;

// Returns the first event in list order that is a server war and passes the test, or null if there
// is no list or no match. The test is a plain function pointer, so a lambda given here can't
// capture anything and receives the time as an argument.
static ActivityEventObj* findServerWar(bool (*fits)(const ActivityEventObj& event, int now))
{
    constexpr int serverWar = 7;
    const ValueArray* events = ActivityController::getInstance()->m_eventList;
    if (!events)
        return nullptr;
    const int now = worldTime();
    for (RefObject* entry : *events)
        if (auto* event = dynamic_cast<ActivityEventObj*>(entry);
            event && event->type == serverWar && fits(*event, now))
            return event;
    return nullptr;
}

/** Until then the end of the round is not told again. */
static void storeRecordTime()
{
    const ActivityController* events = ActivityController::getInstance();
    // The lower limit of 1 prevents a division by zero. With 48 stage hours and a factor of 2, the
    // silence lasts 24 hours, or 86400 seconds, plus one reminder period.
    const int hours = events->m_ckfStageHours / std::max(events->m_ckfTimeFactor, 1);
    UserDefaults* defaults = UserDefaults::shared();
    // Stored as a point in world time, not as a duration; crossServerTip compares it directly with
    // the current time. The flush lets it outlast the running game.
    defaults->setText(recordTime, CC_ITOA(hours * secondsOfHour + worldTime() + events->m_ckfRemindPeriod));
    defaults->flush();
}

static void tellRoundEnd(UIComponent* hud, bool isLastRound, int secondsLeft)
{
    std::string message = localText("138077");
    // The last round gets an extra sentence in the question; earlier ones get a flying hint with
    // the whole minutes left, at least 1: 150 seconds give 2, 40 seconds give 1.
    if (isLastRound)
        message += localText("138092");
    else
        CCCommonUtils::flySystemUpdateHint(1000.0 * serverTime() + 60000, true,
                                           localText("138046", {CC_ITOA(std::max(1, secondsLeft / 60))}),
                                           FlyHintType::general);
    YesNoDialog* dialog =
        YesNoDialog::show(message, VoidCallback::create(hud, &UIComponent::continueNextRound), 0, false,
                          VoidCallback::create(hud, &UIComponent::cancelTipNextRound));
    if (!dialog)
        return;
    dialog->setNoButtonTitle(localText("138079"));
    dialog->setYesButtonTitle(localText("138078"));
    dialog->showCancelButton();
}

// Asks at most one question per call, and leaving goes before the round reminder.
void UIComponent::crossServerTip()
{
    if (SceneController::getInstance()->currentSceneId == SceneController::sceneLoading ||
        !GlobalData::shared()->crossKingdomFight)
        return;
    ActivityController* events = ActivityController::getInstance();
    if (events->m_ckfLeaveData)
        return; // its question is open
    using LeaveStage = ActivityController::LeaveStage;
    // Asked once: the stage becomes told before the dialog is shown. A demand already present at
    // the first call, while the stage is still unknown, waits until the next one, because the
    // stage first has to become watching.
    if (events->m_ckfNeedLeave == 1 && events->m_ckfLeaveStage == LeaveStage::watching)
    {
        events->m_ckfLeaveStage = LeaveStage::told;
        if (YesNoDialog* dialog =
                YesNoDialog::show(localText("138072"), VoidCallback::create(this, &UIComponent::leaveCKF)))
        {
            dialog->setYesButtonTitle(localText("138078"));
            // Closing the dialog leaves as well, so the question can't be declined.
            dialog->setCloseCallback(VoidCallback::create(this, &UIComponent::leaveCKF));
        }
        return;
    }
    if (events->m_ckfLeaveStage == LeaveStage::unknown)
        events->m_ckfLeaveStage = LeaveStage::watching;
    // While one of these views is on top the reminder is put off, not recorded as given. With no
    // popup open the casts simply yield null.
    PopupBaseView* top = PopupViewController::getInstance()->getCurrentPopupView();
    if (dynamic_cast<YesNoDialog*>(top) || dynamic_cast<RechargeACTVCell*>(top) ||
        dynamic_cast<UserUpgradeView*>(top))
        return;

    const ActivityEventObj* war = findServerWar([](const ActivityEventObj&, int) { return true; });
    const int now = worldTime();
    // The length of a round in seconds: a factor of 2 gives 7200, and a factor below 1 counts as
    // one hour.
    const int round = std::max(events->m_ckfTimeFactor, 1) * secondsOfHour;
    const int window = events->m_ckfRemindBefore;
    const int period = events->m_ckfRemindPeriod;
    // The test of the period must stand before the remainder by it further down, which would
    // otherwise divide by zero.
    if (!war || war->startTime >= now || war->endTime <= now || period <= 0 ||
        now <= UserDefaults::shared()->getDouble(recordTime))
        return;
    constexpr int tooLateToAsk = 29;
    const int left = war->endTime - now;
    // Rounds are counted back from the end of the war. With rounds of 3600, a window of 600 and a
    // period of 300, 7500 seconds left mean 300 left of the round; 7500 is a multiple of 300, so
    // the question comes. A remainder of 1 is accepted too, in case an update misses the exact
    // second.
    const int leftOfRound = left % round;
    const bool isLastRound = left < round && left <= window;
    if (leftOfRound >= window || left % period > 1 || (leftOfRound <= tooLateToAsk && !isLastRound))
        return;
    // Recorded before the question, so the next update doesn't ask again while it is open or if no
    // dialog could be shown.
    storeRecordTime();
    tellRoundEnd(this, isLastRound, leftOfRound);
}

void UIComponent::continueNextRound()
{
    (new CKFNextRoundCommand())->sendAndRelease();
    // Counts the silence anew from the moment of the answer, replacing the time stored when the
    // question was asked.
    storeRecordTime();
}

// Declining sends nothing to the server; it just renews the silence.
void UIComponent::cancelTipNextRound()
{
    storeRecordTime();
}

void UIComponent::leaveCKFServer(RefObject* object)
{
    std::string message = localText("138072");
    if (findServerWar([](const ActivityEventObj& event, int now) { return event.endTime < now; }))
        message += localText("138092");
    // Once this is set, crossServerTip stays quiet, and updateTime completes the leaving as soon
    // as no popup is open, even if neither callback has run. An object of another type leaves the
    // old data in place.
    if (auto* leaveData = dynamic_cast<ValueDict*>(object))
        ActivityController::getInstance()->m_ckfLeaveData = leaveData;
    if (YesNoDialog* dialog =
            YesNoDialog::show(message, VoidCallback::create(this, &UIComponent::leaveCKFconfirm)))
        dialog->setCloseCallback(VoidCallback::create(this, &UIComponent::leaveCKFconfirm));
}

void UIComponent::leaveCKFconfirm()
{
    // What has closed the question, such as a purchase, may still hold records that a log-out frees.
    GLThread::post(
        []
        {
            ActivityController* events = ActivityController::getInstance();
            // The safe pointer keeps the dictionary alive after the member lets go of it. The
            // member is cleared before the leaving starts, so that the question no longer counts
            // as open.
            const CCSafeObject<ValueDict> leaveData = events->m_ckfLeaveData;
            events->m_ckfLeaveData = nullptr;
            events->leaveCKFServer(leaveData);
        });
}

// Answers the question from crossServerTip: unlike leaveCKFconfirm it needs no leave data and
// sends its command at once.
void UIComponent::leaveCKF()
{
    (new CSALeaveCommand)->sendAndRelease();
}
