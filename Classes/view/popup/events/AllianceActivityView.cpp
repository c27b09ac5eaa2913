/*
 * Runs the popup of the monster siege, which shows one of three pages: waiting or over, ready to
 * be started, or under way. The state is the AllianceActivityInfo held by ActivityController; a
 * reply is parsed into it, and freshView then picks the page from its times. Between replies
 * scheduleHandle rewrites the countdowns with each tick and has the page picked anew when the
 * event starts or ends. The popup handles touches itself, finding the button under the finger
 * through buttons().
 */
#include "view/popup/events/AllianceActivityView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/MonsterSiegeCommands.h"
#include "controller/ActivityController.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/base/Log.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/text/Alignment.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AllianceActivityRewardView.h"
#include "view/popup/alliance/AllianceWarView.h"
#include "view/popup/alliance/JoinAllianceView.h"
#include "view/popup/alliance/WarPlaces.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <map>

namespace
{
// A finger that has moved this far is dragging, so ccTouchEnded runs no button of the pages. The
// info button and the area outside the window are tested before this and react all the same.
constexpr float tapDistance = 30;
// The lowest alliance rank that may start the siege: rank 3 gets a tip, rank 4 the question
// whether to start.
constexpr int rankThatStarts = 4;

// A reference to the controller's own record, not a copy: what getInfoCallBack parses is at once
// what the pages and the clock read, and it outlasts the popup.
AllianceActivityInfo& siege()
{
    return ActivityController::getInstance()->m_monsterSiege;
}

/** Negative once it has passed. */
double worldSecondsUntil(double time)
{
    return time - worldTime();
}

// Fractions of a second are cut off, so 59.9 is shown as 59.
std::string counting(const char* textId, double seconds)
{
    return localText(textId, {CC_SECTOA(static_cast<int>(seconds))});
}

bool isMember()
{
    return player().isInAlliance();
}

void openTip(const char* textId)
{
    TipsView* tip = TipsView::create(localText(textId), static_cast<int>(HorizontalAlignment::left));
    openPopup(tip);
}

/** By kind, as one may come from several sides. */
std::map<std::string, int> countMonsters()
{
    std::map<std::string, int> totals;
    // Keyed by the shown name, so groups of 5 and 7 with the same name become one entry of 12. The
    // map also sorts the rows by name.
    for (const ValueDict* group : recordsOf(siege().getMonsterInfo()))
        totals[CCCommonUtils::getNameById(group->getText("monsterId"))] += group->getInt("count");
    return totals;
}
} // namespace

AllianceActivityView* AllianceActivityView::create(ActivityEventObj* event)
{
    return createWith<AllianceActivityView>(&AllianceActivityView::init, event);
}

bool AllianceActivityView::init(ActivityEventObj* event)
{
    PopupBaseView::init();
    m_event = event;
    setIsHDPanel(true);
    setModelLayerOpacity(160);
    useSheets(this, {200, 500, 502, 8});
    const Node* root = CCBLoadFile("AllianceActivityTipView", this, this);
    // The three pages stay hidden until the first reply or its failure; both end in freshView,
    // which shows one.
    m_detailNode->setVisible(false);
    if (root)
        setContentSize(isHD() ? Director::shared()->getWinSize() : root->getContentSize());
    m_titleTxt->setString(localText("133003"));
    m_startTip->setString(localText("133004"));
    CCCommonUtils::setButtonTitle(m_btnCheck, localText("133005"));
    CCCommonUtils::setButtonTitle(m_btnReward, localText("133005"));
    CCCommonUtils::setButtonTitle(m_btnBattle, localText("133030"));
    m_readyNode->setVisible(false);
    m_startNode->setVisible(false);
    for (const ShownButton& entry : buttons())
        entry.button->setTouchPriority(2); // behind the window, which looks where the finger was

    // Has to be set before the first scheduleHandle: markPhase does nothing within this second,
    // and showNextRound waits more than one second from it before it asks again.
    m_lastMark = worldTime();
    touchesOnStage(this, 1, Swallow::yes);
    tickOnStage(this, &AllianceActivityView::scheduleHandle);
    scheduleHandle(0);
    // The same request as in askForInfo, but with a wait display on m_loadingNode, as there is no
    // page to look at yet.
    request(this, new MonsterSiegeActivityInfoCommand())
        .waitOn(m_loadingNode)
        .orElse(&AllianceActivityView::onNoInfo)
        .then(&AllianceActivityView::getInfoCallBack);
    return true;
}

bool AllianceActivityView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_clickArea, m_bgNode, m_titleTxt, m_readyNode, m_btnCheck, m_readyTime, m_readyTip,
                 m_btnClose, m_startNode, m_btnReward, m_btnBattle, m_startTxt, m_startTip, m_detailNode,
                 m_bCheckReward, m_bDetail, m_bTxt1, m_bTxt2, m_bTxt3, m_bTxt4, m_bTxt5, m_sNode,
                 m_coordinateNode, m_loadingNode, m_infoBtn);
}

void AllianceActivityView::onExit()
{
    // Takes down a wait display that a request may still have up when the popup goes.
    GameController::getInstance()->removeWaitInterface();
    PopupBaseView::onExit();
}

// How the siege stands

void AllianceActivityView::askForInfo()
{
    request(this, new MonsterSiegeActivityInfoCommand())
        .orElse(&AllianceActivityView::onNoInfo)
        .then(&AllianceActivityView::getInfoCallBack);
}

void AllianceActivityView::getInfoCallBack(ValueDict* info)
{
    // Parsed first, as freshView chooses the page from the new values.
    siege().parse(info);
    freshView(0);
}

/** What is known stays. */
void AllianceActivityView::onNoInfo(RefObject* /*result*/)
{
    freshView(0);
}

void AllianceActivityView::delayCall(float /*seconds*/)
{
    askForInfo();
}

// The layout

Node* AllianceActivityView::pageNow() const
{
    const AllianceActivityInfo& event = siege();
    // Without a start time, or once the end is reached, there is nothing to start or to watch. The
    // ready page then carries the text that showTimes picks for the case.
    if (event.activityST <= 0 || worldSecondsUntil(event.activityET) <= 0)
        return m_readyNode;
    // A siege has been called. When its time is up the ready page returns, now with the time left
    // for the reward.
    if (event.siegeST > 0)
        return worldSecondsUntil(event.siegeET) > 0 ? m_detailNode : m_readyNode;
    // The second of the start still counts as waiting: with a start at 1000, the start page comes
    // at 1001. showTimes draws the line at the same place, so page and text agree.
    return worldSecondsUntil(event.activityST) >= 0 ? m_readyNode : m_startNode;
}

void AllianceActivityView::freshView(float /*seconds*/)
{
    const Node* page = pageNow();
    if (page == m_detailNode)
        showSiege();
    else if (page == m_startNode)
        showStart();
    else
        showReady();
    // Fills in the countdowns of the page just shown without waiting for the next tick.
    scheduleHandle(0);
}

void AllianceActivityView::showReady()
{
    m_readyNode->setVisible(true);
    m_bgNode->setVisible(true);
    m_detailNode->setVisible(false);
    m_startNode->setVisible(false);
}

void AllianceActivityView::showStart()
{
    m_readyNode->setVisible(false);
    m_bgNode->setVisible(false);
    m_detailNode->setVisible(false);
    m_startNode->setVisible(true);
    // For those without an alliance the button leads to joining one, see onBattleClick.
    if (!isMember())
        CCCommonUtils::setButtonTitle(m_btnBattle, localText("133006"));
}

// Writes what changes with a reply: round, place and monsters. The countdowns of this page come
// from showTimes.
void AllianceActivityView::showSiege()
{
    m_readyNode->setVisible(false);
    m_bgNode->setVisible(false);
    m_startNode->setVisible(false);
    m_detailNode->setVisible(true);
    CCCommonUtils::setButtonTitle(m_bCheckReward, localText("133005"));
    CCCommonUtils::setButtonTitle(m_bDetail, localText("133040"));
    m_bTxt1->setString(localText("133035", {std::to_string(siege().round)}));
    m_bTxt2->setString(localText("133036", {""}));
    m_bTxt3->setString("X: " + std::to_string(siege().x) + ",y: " + std::to_string(siege().y));
    showMonsters();
}

void AllianceActivityView::showMonsters()
{
    // freshView comes here again and again, and the rows would otherwise pile up.
    m_sNode->removeAllChildren();
    const auto add = [this](const std::string& text, const Point& anchor, float x, int y)
    {
        CCLabelQJ* label = CCLabelQJ::create("", 20);
        label->setString(text);
        label->setColor({63, 18, 2});
        label->setAnchorPoint(anchor);
        label->setPosition(x, static_cast<float>(y));
        m_sNode->addChild(label);
    };
    // Each row first steps down by 30, so with m_bTxt2 at 200 the rows stand at 155, 125 and so
    // on. The positions are taken over unchanged from m_bTxt2 and m_bTxt3, so m_sNode must have
    // the same origin as their parent.
    int y = static_cast<int>(m_bTxt2->getPositionY() - 15);
    for (const auto& [name, count] : countMonsters())
    {
        y -= 30;
        add(name, m_bTxt2->getAnchorPoint(), m_bTxt2->getPositionX(), y);
        // Anchored at its right end, so that the amounts line up there whatever their length.
        add("X " + std::to_string(count), {1, 0}, m_bTxt3->getPositionX(), y);
    }
}

// The clock

void AllianceActivityView::scheduleHandle(float /*seconds*/)
{
    // The first argument is turned round to count up from the start; the second goes below zero
    // after the end.
    markPhase(-worldSecondsUntil(siege().activityST), worldSecondsUntil(siege().activityET));
    // Once a start or end has been noticed, freshView picks the page again shortly after, without
    // needing a reply.
    if (m_phaseMark != nothingSeen)
        scheduleOnce(&AllianceActivityView::freshView, 0.4f);
    showTimes();
}

void AllianceActivityView::markPhase(double sinceStart, double eventLeft)
{
    const int now = worldTime();
    // At most one mark a second, as freshView also calls scheduleHandle between the ticks.
    if (now == m_lastMark)
        return;
    // In whole seconds, the start is noticed 1 or 2 seconds after it and the end 1 or 2 seconds
    // after it, so one late tick doesn't miss them. Comparing with m_phaseMark keeps the same
    // moment from being marked twice. A time of 0 lies far outside both spans and marks nothing.
    if (sinceStart > 0 && sinceStart < 3 && m_phaseMark != startSeen)
        m_phaseMark = startSeen;
    else if (eventLeft >= -2 && eventLeft < 0 && m_phaseMark != endSeen)
        m_phaseMark = endSeen;
    else
        return;
    // showNextRound uses the same field, so a mark also puts off its next request.
    m_lastMark = now;
}

void AllianceActivityView::showTimes()
{
    const AllianceActivityInfo& event = siege();
    // Also puts the usual title back, which the siege page replaces with its countdown.
    const auto writeReady = [this](const std::string& time, const std::string& tip)
    {
        m_readyTime->setString(time);
        m_readyTip->setString(tip);
        m_titleTxt->setString(localText("133003"));
    };
    // A start time for the siege means that it has been called. The cases below follow pageNow, so
    // that the labels written are those of the visible page.
    const bool isCalled = event.siegeST > 0;
    const double untilStart = worldSecondsUntil(event.activityST);
    const double rewardLeft = worldSecondsUntil(event.rewardTime);
    const double siegeLeft = worldSecondsUntil(event.siegeET);
    const double eventLeft = worldSecondsUntil(event.activityET);
    if (event.activityST <= 0)
        writeReady(localText("105800"), localText("133004"));
    else if (untilStart >= 0 && !isCalled)
        writeReady(counting("105804", untilStart), localText("133004"));
    else if (isCalled && rewardLeft >= 0 && siegeLeft <= 0)
    {
        const char* state = event.userState == 2 ? "133090" : event.userState == 0 ? "133091" : "133081";
        writeReady(counting("133082", rewardLeft), localText(state));
        // Asks for the state after the reward time has run out. The short delay puts the request
        // behind that moment.
        if (rewardLeft == 0)
            scheduleOnce(&AllianceActivityView::delayCall, 0.8f);
    }
    else if (!isCalled && eventLeft > 0)
        m_startTxt->setString(counting("105805", eventLeft));
    else if (isCalled && eventLeft > 0 && siegeLeft > 0)
    {
        m_titleTxt->setString(counting("133033", siegeLeft));
        m_bTxt5->setString(localText("133034"));
        showNextRound();
    }
    else
        writeReady(localText("133081"), "");
}

void AllianceActivityView::showNextRound()
{
    const AllianceActivityInfo& event = siege();
    // While the next round lies ahead its countdown is all there is to do; below this the round is
    // due and the known state is out of date.
    if (const double left = worldSecondsUntil(event.nextRoundTime); left > 0)
    {
        m_bTxt4->setString(localText("133037") + counting("133038", left));
        return;
    }
    m_bTxt4->setString("");
    const int now = worldTime();
    // No request when the siege is over, no next round is set or the budget is used up. Otherwise
    // they are at least two seconds apart: after one at 100 the next can go out at 102. The budget
    // keeps a reply that still names a past round from causing requests without end.
    if (worldSecondsUntil(event.siegeET) <= 0 || event.nextRoundTime == 0 || m_refreshBudget <= 0 ||
        now - m_lastMark <= 1)
        return;
    --m_refreshBudget;
    m_lastMark = now;
    askForInfo();
}

// Touches

std::vector<AllianceActivityView::ShownButton> AllianceActivityView::buttons() const
{
    // Pairs each button with the page it belongs to and what it does. A new button needs just an
    // entry here to get its touch priority, highlight and action.
    std::vector<ShownButton> all = {
        {m_btnCheck, m_readyNode, &AllianceActivityView::onCheckReward},
        {m_btnReward, m_startNode, &AllianceActivityView::onCheckReward},
        {m_btnBattle, m_startNode, &AllianceActivityView::onBattleClick},
        {m_bDetail, m_detailNode, &AllianceActivityView::onBattleDetail},
        {m_bCheckReward, m_detailNode, &AllianceActivityView::onCheckReward},
    };
    // Drops what the layout didn't bind, so that the callers can use button and group without a
    // check.
    std::erase_if(all, [](const ShownButton& entry) { return !entry.button || !entry.group; });
    return all;
}

void AllianceActivityView::highlight(Touch* touch)
{
    // Buttons of hidden pages keep their place, so the page has to be visible too. A highlight
    // stays while the finger moves on, until ccTouchEnded clears it.
    for (const ShownButton& entry : buttons())
        if (entry.group->isVisible() && isTouchInside(entry.button, touch))
            return entry.button->setHighlighted(true);
}

bool AllianceActivityView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    highlight(touch);
    // Claimed wherever it begins, as the moves and the end are needed to highlight, to tell a drag
    // and to close.
    return true;
}

void AllianceActivityView::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    highlight(touch);
}

void AllianceActivityView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // Comes before the tests, as many of them return early.
    for (const ShownButton& entry : buttons())
        entry.button->setHighlighted(false);
    if (!isTouchInside(m_clickArea, touch))
        return onCloseClick();
    if (isTouchInside(m_infoBtn, touch))
        return openTip("133092");
    if (movedDistance(touch) >= tapDistance)
        return;
    if (isTouchInside(m_btnClose, touch))
        return onCloseClick();
    // The page's visibility decides between buttons that lie at the same spot on different pages.
    for (const ShownButton& entry : buttons())
        if (entry.group->isVisible() && isTouchInside(entry.button, touch))
            return (this->*entry.action)();
    // The coordinates are no button and so not in the list; they flash before goToWorld runs.
    if (m_detailNode->isVisible() && isTouchInside(m_coordinateNode, touch))
        WarPlaces::flashThen(m_coordinateNode, this, &AllianceActivityView::goToWorld);
}

void AllianceActivityView::onCloseClick()
{
    closeSelf();
}

void AllianceActivityView::onCheckReward()
{
    openPopup(AllianceActivityRewardView::create());
}

void AllianceActivityView::onBattleDetail()
{
    closeSelf();
    openPanel(AllianceWarView::create(AllianceWarView::ofMonsters));
}

void AllianceActivityView::onBattleClick()
{
    // Membership is tested first, as the rank only matters within an alliance. The siege isn't
    // started here: that takes a yes to the question, which calls confirmFun.
    if (!isMember())
    {
        openPanel(JoinAllianceView::create(11));
        closeSelf();
    }
    else if (AllianceInfo::own().rank < rankThatStarts)
        openTip("133031");
    else
        YesNoDialog::show(localText("133273"), VoidCallback::create(this, &AllianceActivityView::confirmFun));
}

void AllianceActivityView::confirmFun()
{
    request(this, new MonsterSiegeStartCommand())
        .waitOnScreen()
        .then(&AllianceActivityView::battleCMDCallBack);
}

void AllianceActivityView::battleCMDCallBack(ValueDict* reply)
{
    // The tile to show comes from the reply, as siege() isn't updated here and may not have the
    // place yet.
    if (reply->has("pointId"))
        WarPlaces::showTile(reply->getInt("pointId"));
    else
        LOG_INFO("MonsterSiegeStartCommand error");
}

void AllianceActivityView::goToWorld()
{
    // showTile takes the index of a tile, like the pointId of a reply, so x and y are turned into
    // one first.
    WarPlaces::showTile(static_cast<int>(
        WorldController::getIndexByPoint({static_cast<float>(siege().x), static_cast<float>(siege().y)})));
}
