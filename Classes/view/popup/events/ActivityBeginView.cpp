/*
 * Shows a scoring event: time left, the player's score and ranks, three targets with their
 * rewards, the deeds that earn points and the rewards of the ranks. init builds the window, then
 * asks the server for the event if its rank rewards are not known yet, and after that for the
 * details. Each answer goes through getServerData, which fills the sections and measures them, so
 * that the scrolled content gets its height and the tabs their places to jump to. Notices of
 * changes ask again without blocking the screen. The event's own record is shared and lives in
 * ActivityController.
 */
#include "view/popup/events/ActivityBeginView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/LogInData.h"
#include "Net/command/EventCommands.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/events/ActivityHistoryView.h"
#include "view/popup/events/ActivityRankReward.h"
#include "view/popup/events/ActivityRewardView.h"
#include "view/popup/events/EventParts.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"
#include "view/shapes/ShownReward.h"

namespace
{
// Rows are placed at this distance and the section's height is counted with it, so both have to
// change together: 3 deeds take 3 * 55 + 85 = 250.
constexpr int earnRowHeight = 55;
constexpr int earnTitleHeight = 85;
constexpr float middle = 265; // of the content
// By target. showTarget needs them again, as it replaces the caption of a target that is reached.
constexpr const char* captions[] = {"105817", "105818", "105819"};

// A reference to the controller's own record: what is written here is seen by other users of it.
ActivityEventInfo& record()
{
    return ActivityController::getInstance()->m_currentEvent;
}

bool isScoring()
{
    const int now = worldTime();
    // The begin belongs to the event, the end does not.
    return record().beginTime <= now && now < record().endTime;
}

bool hasRankRewards()
{
    // A missing list and an empty one count alike; both mean that the event has to be asked for
    // first.
    const ValueArray* rewards = record().getRankReward();
    return rewards && rewards->count() > 0;
}

/** Who has no rank stands behind all that are counted, or outside. */
std::string rankText(int rank, bool isCompeting)
{
    constexpr int lastCounted = 5000;
    // Rank 5000 still shows its number and 5001 gives "5000+". Rank 0 gives "5000+" while
    // competing and "~" otherwise.
    if (rank > lastCounted || (rank == 0 && isCompeting))
        return "5000+";
    return rank != 0 ? CC_CMDITOA(rank) : "~";
}

/** How much of the bar is full, in whole hundredths: a third for each target. */
float progressOf(int score, const std::array<int, 3>& goals)
{
    // Goes on from where the last target ended. With goals of 100, 200 and 400, a score of 300
    // gives 0.66 + 0.33 * 100 / 200 = 0.825, of which 0.82 is left after the cut to hundredths.
    const auto within = [&](double begin, int from, int to)
    { return static_cast<float>(begin + 0.33 * (score - from) / static_cast<double>(to - from)); };
    float share = 0;
    if (score <= goals[0])
        share = static_cast<float>(0.3 * score / static_cast<double>(goals[0]));
    else if (score <= goals[1])
        share = within(0.33, goals[0], goals[1]);
    else
        share = within(0.66, goals[1], goals[2]);
    // Equal goals give no number.
    share = share < 1 ? share : 1;
    // The test against 1 has to come first: 0 / 0 is not a number, fails that comparison and
    // becomes 1. This one stops a negative score at 0.
    share = share > 0 ? share : 0;
    return static_cast<float>(static_cast<int>(share * 100)) / 100;
}

void openTip(const char* textId)
{
    openPopup(TipsView::create(localText(textId), 0));
}
} // namespace

// A deed

ActivityEarnPointCell* ActivityEarnPointCell::create(const std::string& id)
{
    return createWith<ActivityEarnPointCell>(&ActivityEarnPointCell::init, id);
}

bool ActivityEarnPointCell::init(const std::string& id)
{
    loadLayout(this, "ActivityEarnPointCell");
    m_nameTxt->setString(CCCommonUtils::getNameById(id));
    // Fits the text to the width, so it has to follow setString.
    fitLabelWidth(m_nameTxt, byScreen(500, 1000));
    m_pointTxt->setString(CCCommonUtils::getPropById(id, "points"));
    return true;
}

bool ActivityEarnPointCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_nameTxt, m_pointTxt);
}

// The window

ActivityBeginView* ActivityBeginView::create()
{
    return createWith<ActivityBeginView>(&ActivityBeginView::init);
}

bool ActivityBeginView::init()
{
    PopupBaseView::init();
    loadSheets({8, 502, 7, 500});
    releaseSheetsWith(this, {8, 500}, {CCLoadSpriteType::goods});
    setIsHDPanel(true);
    setModelLayerOpacity(160);
    loadLayout(this, "ActivityBeginView");
    if (isHD())
        setContentSize(Director::shared()->getWinSize());
    // The caption's height in the layout, read before showTarget moves it. showTarget puts it back
    // when a target is out of reach again.
    m_captionY = m_trTxt[0]->getPositionY();
    m_scroll = scrollIn(m_funList, 1);

    setTexts();
    for (const auto& button : {m_btnHistory, m_btnReward, m_btnRecord, m_btnRankReward, m_infoBtn, m_infoBtn2,
                               m_infoBtn3, m_sorceTargetBtn})
        button->setTouchPriority(2);
    m_clipperNode->removeAllChildren();
    // Provisional sizes until the first answer: the targets stand at 1590 - 195 = 1395, the deeds
    // at 1070 and the ranks at 1590 - 400 - 640 = 550. showRewards replaces them with measured
    // ones.
    m_contentHeight = 1590;
    placeSections(400);
    showFromTop(m_scroll, static_cast<float>(m_contentHeight));
    selectTab(ownScore);

    // The details are useful only with the event's rank rewards, which showRewards reads from the
    // record. If they are missing, the event is fetched first and its answer leads to askFirst.
    if (hasRankRewards())
        askFirst();
    else
        request(this, new ActivityEventCommand())
            .sets(m_isAsking)
            .waitOnScreen()
            .then(&ActivityBeginView::askFirst);
    touchesOnStage(this, 1, Swallow::no);
    tickOnStage(this, &ActivityBeginView::updateTime);
    // All three may mean that the displayed data is old, so they share one handler.
    for (const char* notice : {eventChanged, ActivityController::updateActivityEvent, LogInData::renewed})
        observeOnStage(this, notice, &ActivityBeginView::updateEventData);
    return true;
}

void ActivityBeginView::setTexts()
{
    for (size_t i = 0; i < targets; ++i)
        m_trTxt[i]->setString(localText(captions[i]));
    m_rankTitle1->setString(localText("105821"));
    m_rankTitle2->setString(localText("105822"));
    m_earnTxt->setString(localText("105820"));
    m_tabTxt[ownScore]->setString(localText("105815"));
    m_tabTxt[rank]->setString(localText("105839"));
    m_tabTxt[totalRank]->setString(localText("105840"));
    m_lordTxt->setString(localText("105842"));
    m_targetSorceTxt->setString(localText("105843"));
    // Keeps the longer captions within their tabs; the HD layout goes without this limit.
    if (!isHD())
        for (const Tab tab : {rank, totalRank})
            m_tabTxt[tab]->setMaxScaleXByWidth(150);
    CCCommonUtils::setButtonTitle(m_btnRankReward, localText("105823"));
    CCCommonUtils::setButtonTitle(m_btnReward, localText("105823"));
    CCCommonUtils::setButtonTitle(m_btnRecord, localText("105824"));
    CCCommonUtils::setButtonTitle(m_btnHistory, localText("105836"));
}

bool ActivityBeginView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The layout's names for the tabs follow no common pattern, so they are tied one by one to the
    // index of their tab. The arrays can then be walked together, as selectTab does.
    return bindMembers(this, target, name, node)
        .MEMBERS(m_titleTxt, m_timeTxt)
        .asFamily("m_tab", m_tab)
        .as("m_tab1Unselect", m_tabUnselect[ownScore])
        .as("m_tab2Unselect", m_tabUnselect[rank])
        .as("m_tab3Unselect", m_tabUnselect[totalRank])
        .as("m_sorceTxt", m_tabTxt[ownScore])
        .as("m_rankTxt", m_tabTxt[rank])
        .as("m_totalRankTxt", m_tabTxt[totalRank])
        .as("m_sorceNum", m_tabNum[ownScore])
        .as("m_rankNum", m_tabNum[rank])
        .as("m_totalRankNum", m_tabNum[totalRank])
        .MEMBERS(m_funList, m_clickNode, m_clipperNode, m_targetNode)
        .asFamily("m_targetTxt", m_targetTxt)
        .asFamily("m_trTxt", m_trTxt)
        .asFamily("m_tRewardTxt", m_tRewardTxt)
        .asFamily("m_trNum", m_trNum)
        .asFamily("m_targetIcon", m_targetIcon)
        .asFamily("m_targetTxtBg", m_targetTxtBg)
        .MEMBERS(m_process, m_lordTxt, m_targetSorceTxt, m_sorceTargetBtn, m_earnNode, m_eNode, m_earnTxt,
                 m_infoBtn, m_rankNode, m_rankTitle1, m_rankTitle2, m_rewardListNode, m_titleNode3,
                 m_totalRankTip, m_btnRankReward, m_btnReward, m_btnRecord, m_btnHistory, m_infoBtn2,
                 m_infoBtn3, m_scBG, m_bottomFix);
}

ControlHandler ActivityBeginView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onCloseClick", &ActivityBeginView::onCloseClick);
}

void ActivityBeginView::onEnter()
{
    PopupBaseView::onEnter();
    // Sets the time at once; otherwise the label would keep the layout's text until the first
    // tick.
    updateTime(0);
}

void ActivityBeginView::updateTime(float /*seconds*/)
{
    const int now = worldTime();
    const int untilBegin = record().beginTime - now;
    // One second less than the time to the end, so the window closes in the event's last second:
    // with an end at 2000, 1998 still shows 1 second and 1999 closes.
    const int left = record().endTime - now - 1;
    if (untilBegin > 0)
        m_timeTxt->setString(localText("105804", {CC_SECTOA(untilBegin)}));
    else if (left > 0)
        m_timeTxt->setString(localText("105805", {CC_SECTOA(left)}));
    else
        scheduleOnce(&ActivityBeginView::close, 0); // it may only just be opening
}

void ActivityBeginView::close(float /*seconds*/)
{
    closeSelf();
}

void ActivityBeginView::onCloseClick(RefObject* /*sender*/, unsigned /*event*/)
{
    close();
}

/** The deeds take that height; the targets above and the ranks below are where they end. */
void ActivityBeginView::placeSections(int earnHeight)
{
    const auto place = [this](const Bound<Node>& section, int y)
    {
        // A section that the layout lacks is passed over.
        if (!section)
            return;
        // A node can have only one parent, and after the first call the section already hangs in
        // the scroll view. With false its actions and schedules go on.
        section->removeFromParent(false);
        section->setAnchorPoint({0, 0});
        section->setPosition(middle, static_cast<float>(y));
        m_scroll->addChild(section);
    };
    // Heights count from the bottom, so the fixed distances are taken from the top edge. Only the
    // ranks move with the number of deeds.
    place(m_targetNode, m_contentHeight - 195);
    place(m_earnNode, m_contentHeight - 520);
    place(m_rankNode, m_contentHeight - earnHeight - 640);
}

// The data

void ActivityBeginView::askFirst(ValueDict* /*unused*/)
{
    // Blocks the screen while waiting and holds m_isAsking, so that notices do not ask a second
    // time meanwhile.
    request(this, new GetActivityDetailCommand())
        .sets(m_isAsking)
        .waitOnScreen()
        .then(&ActivityBeginView::getServerData);
}

/** What was pushed while the line was cut is lost, as may be the first answer. The screen stays free. */
void ActivityBeginView::updateEventData(RefObject* /*unused*/)
{
    // The answer under way will bring the new data anyway.
    if (m_isAsking)
        return;
    // Rewards already displayed or already in the record make the details enough. Otherwise the
    // event comes first, as in init.
    if (m_rankRewards || hasRankRewards())
        askQuietly();
    else
        request(this, new ActivityEventCommand()).sets(m_isAsking).then(&ActivityBeginView::askQuietly);
}

void ActivityBeginView::askQuietly(ValueDict* /*unused*/)
{
    // Leaves m_isAsking alone and does not wait on screen: the player can go on scrolling until
    // the answer redraws the window.
    request(this, new GetActivityDetailCommand()).then(&ActivityBeginView::getServerData);
}

void ActivityBeginView::getServerData(ValueDict* params)
{
    const std::string name = params->getText("name");
    // Written into the shared record before titleOf reads it. An empty name stays empty and is not
    // looked up as a text.
    record().name = name.empty() ? "" : localText(name);
    m_titleTxt->setString(titleOf(record()));
    fitLabelWidth(m_titleTxt, byScreen(230, 460));

    const int score = params->getInt("score");
    // A score of 0 shows "~", and the bar is hidden with it.
    m_tabNum[ownScore]->setString(score != 0 ? CC_CMDITOA(score) : "~");
    m_process->setVisible(score != 0);
    showRanks(params);
    showTargets(params->getArray("reward"), score);
    showEarnPoints(params->getText("event"));
    // Needs m_earnPoints from the call before, as the number of deeds decides how far down the
    // ranks begin.
    showRewards(static_cast<int>(m_earnPoints.size()) * earnRowHeight + earnTitleHeight);
}

void ActivityBeginView::showRanks(const ValueDict* params)
{
    m_tabNum[rank]->setString(rankText(params->getInt("rank"), isScoring()));
    const ValueArray* totalRewards = record().getTotalRankReward();
    // Only a list that is there and empty says that the event has no total ranks; one that is
    // missing leaves the question open, and the rank is shown.
    const bool hasTotalRanks = !totalRewards || totalRewards->count() > 0;
    // The total rank spans the phases, so between them a player without a rank still counts as
    // competing. Before the first phase scores, rank 0 gives "~".
    const bool isCompeting = isScoring() || record().curPhase != 1;
    m_tabNum[totalRank]->setString(hasTotalRanks ? rankText(params->getInt("totalRank"), isCompeting) : "~");
}

void ActivityBeginView::showTargets(const ValueArray* rewards, int score)
{
    // Another number of targets would not fit the three places, so the targets and the bar stay as
    // they were.
    if (!rewards || rewards->count() != static_cast<int>(targets))
        return;
    std::array<int, targets> goals{};
    for (size_t i = 0; i < targets; ++i)
    {
        const ValueDict* target = CCCommonUtils::castDict(rewards->get(static_cast<int>(i)));
        goals[i] = target->getInt("score");
        showTarget(i, target, score);
    }
    // Has to wait for the loop, as the share depends on all the goals.
    m_process->setScaleX(progressOf(score, goals));
}

void ActivityBeginView::showTarget(size_t i, const ValueDict* target, int score)
{
    const int goal = target->getInt("score");
    m_targetTxt[i]->setString(CC_CMDITOA(goal));
    m_targetIcon[i]->removeAllChildren();
    const ValueArray* rewards = target->getArray("reward");
    // There is room for one reward only. With none or several, the icon is already gone and the
    // other parts keep their state.
    if (!rewards || rewards->count() != 1)
        return;
    const ShownReward reward = ShownReward::read(rewards->first());
    const bool isReached = score >= goal;
    // The next phase begins with targets that are out of reach again.
    m_trTxt[i]->setString(localText(isReached ? "115216" : captions[i]));
    // When reached, the caption moves to 8 and stands alone: its background is hidden and the
    // reward's name emptied. Each of these is also set for the other case, since an answer for a
    // new phase has to undo them.
    m_trTxt[i]->setPositionY(isReached ? 8 : m_captionY);
    m_targetTxtBg[i]->setVisible(!isReached);
    m_tRewardTxt[i]->setString(isReached ? "" : reward.name());
    fitLabelWidth(m_tRewardTxt[i], byScreen(160, 320));
    m_trNum[i]->setString("X" + std::to_string(reward.amount));
    m_targetIcon[i]->addChild(createRewardPicture(reward, 45));
}

void ActivityBeginView::showEarnPoints(const std::string& ids)
{
    // Kept for showRewards, which counts them, and for onInfoBtnClick, which lists them.
    m_earnPoints = CCCommonUtils::splitString(ids, "|");
    m_eNode->removeAllChildren();
    // The rows go down from here: three deeds stand at -45, -100 and -155.
    float y = -45;
    for (const std::string& id : m_earnPoints)
    {
        Node* row = ActivityEarnPointCell::create(id);
        row->setPosition(-258, y);
        m_eNode->addChild(row);
        y -= earnRowHeight;
    }
}

void ActivityBeginView::showRewards(int earnHeight)
{
    // Kept for the buttons, which open the full lists; here only the first rank of each is
    // displayed.
    m_rankRewards = record().getRankReward();
    m_totalRankRewards = record().getTotalRankReward();
    m_rewardListNode->removeAllChildren();
    // From here y runs downwards inside the rank section. A first panel 200 high puts the button
    // at -250, the next title at -340 and the next panel at -380.
    float y = addFirstRank(m_rankRewards, 0) - 50;
    m_btnRankReward->setPositionY(y);
    y -= 90;
    m_titleNode3->setPositionY(y);
    y -= 40;

    const bool hasTotalRanks = m_totalRankRewards && m_totalRankRewards->count() > 0;
    m_btnReward->setVisible(hasTotalRanks);
    m_totalRankTip->setString(hasTotalRanks ? "" : localText("115240"));
    if (hasTotalRanks)
    {
        y = addFirstRank(m_totalRankRewards, y);
    }
    else
    {
        // Without total ranks the title moves 40 up, in the example from -340 to -300, and the tip
        // appears in place of the rewards. The buttons below follow from the new y.
        y += 80;
        m_titleNode3->setPositionY(y);
    }
    m_btnReward->setPositionY(y - 80);
    m_btnRecord->setPositionY(y - 170);
    m_btnHistory->setPositionY(y - 260);

    // 920 is the 640 from the top to the rank section, the 260 down to the last button and 20 to
    // spare. With 250 for the deeds and y at -300 the content is 1470 high, the ranks start at 580
    // and the last button stands at 20.
    m_contentHeight = 920 + earnHeight - static_cast<int>(y);
    // Every height depends on the total, so the sections are placed anew after each answer.
    placeSections(earnHeight);
    const auto height = static_cast<float>(m_contentHeight);
    showFromTop(m_scroll, height);
    // The frame's lower edge follows the length of the background: at a height of 1470 it stands
    // 1440 below the background's own position.
    m_bottomFix->setPositionY(m_scBG->getPositionY() - height + 30);
    m_scBG->setContentSize({532, height - 15});

    const auto heightOf = [this](const Bound<Button>& button, float above)
    {
        if (!button || !button->getParent())
            return 0;
        // The buttons hang deeper than the scroll view's container, so their place goes through
        // world coordinates. Both conversions include the scroll offset, which thus cancels out.
        // The sections have to be in place by now.
        const Point place = button->getParent()->convertToWorldSpace(button->getPosition());
        return static_cast<int>(m_scroll->getContainer()->convertToNodeSpace(place).y + above);
    };
    // By tab: the top of the content, then the heads of the two rank lists, found by their info
    // buttons. A 0 for a missing button makes ccTouchEnded go to the top.
    m_anchors = {m_contentHeight, heightOf(m_infoBtn2, 24), heightOf(m_infoBtn3, 23)};
}

float ActivityBeginView::addFirstRank(ValueArray* ranks, float y)
{
    // Nothing to show takes no room, so y comes back unchanged.
    if (!ranks || ranks->count() == 0)
        return y;
    ValueArray* rewards = CCCommonUtils::castDict(ranks->first())->getArray("reward");
    auto* panel = ActivityRankReward::create(rewards, localText("105828", {"1"}), false, -1);
    panel->setPosition(0, y);
    m_rewardListNode->addChild(panel);
    // The lower edge of the panel, from which the caller goes on: a panel 200 high at -380 gives
    // -580.
    return y - static_cast<float>(panel->getTotalH());
}

// What the player does

void ActivityBeginView::selectTab(size_t tab)
{
    // Changes the look only; the scrolling is done in ccTouchEnded.
    for (size_t i = 0; i < tabs; ++i)
    {
        const Color3B color = i == tab ? Color3B(250, 180, 111) : Color3B(151, 112, 73);
        m_tabTxt[i]->setColor(color);
        m_tabNum[i]->setColor(color);
        m_tabUnselect[i]->setVisible(i != tab);
    }
}

void ActivityBeginView::highlightUnder(Touch* touch)
{
    // Buttons scrolled out of the list still have a place on screen, so the touch has to be within
    // the list's visible part.
    if (!isTouchInside(m_funList, touch))
        return;
    for (const auto& button : {m_btnHistory, m_btnReward, m_btnRecord, m_btnRankReward})
    {
        if (isTouchInside(button, touch))
        {
            button->setHighlighted(true);
            return;
        }
    }
}

bool ActivityBeginView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Remembered until the end of the touch, so that a drag which leaves the window does not close
    // it.
    m_beganInside = isTouchInside(m_clickNode, touch);
    highlightUnder(touch);
    return true;
}

void ActivityBeginView::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    highlightUnder(touch);
}

void ActivityBeginView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // highlightUnder only lights buttons, also while the finger moves, so all are put out here
    // before anything else happens.
    for (const auto& button : {m_btnHistory, m_btnReward, m_btnRecord, m_btnRankReward})
        button->setHighlighted(false);
    for (size_t i = 0; i < tabs; ++i)
    {
        if (!isTouchInside(m_tab[i], touch))
            continue;
        const float anchor = static_cast<float>(m_anchors[i] ? m_anchors[i] : m_contentHeight);
        // Brings the anchor to the upper edge of the list: with a list 700 high and an anchor at
        // 1470 the offset is -770.
        m_scroll->setContentOffset({0, m_funList->getContentSize().height - anchor});
        selectTab(i);
        return;
    }
    constexpr float scrolled = 30;
    // Closing takes a touch that both began and ended outside. Otherwise a vertical move of up to
    // 30 still counts as a press, and a longer one was scrolling.
    if (!isTouchInside(m_clickNode, touch) && !m_beganInside)
        close();
    else if (movedY(touch) <= scrolled && isTouchInside(m_funList, touch))
        pressUnder(touch);
}

void ActivityBeginView::pressUnder(Touch* touch)
{
    // The visibility matters for m_btnReward, which keeps its place while it is hidden for want of
    // total ranks.
    const auto isOn = [touch](const Bound<Button>& button)
    { return button && button->isVisible() && isTouchInside(button, touch); };
    if (isOn(m_btnHistory))
        openPopup(ActivityHistoryView::create(ActivityHistoryView::scoreRanks));
    else if (isOn(m_btnReward))
        openPopup(ActivityRewardView::create(m_totalRankRewards, ActivityRewardView::scoreTotalRanks));
    else if (isOn(m_btnRecord))
        openPopup(ActivityHistoryView::create(ActivityHistoryView::ownScores));
    else if (isOn(m_btnRankReward))
        openPopup(ActivityRewardView::create(m_rankRewards, ActivityRewardView::scoreRanks));
    else if (isOn(m_infoBtn))
        onInfoBtnClick();
    else if (isOn(m_infoBtn2))
        openTip("105837");
    else if (isOn(m_infoBtn3))
        openTip("105838");
    else if (isOn(m_sorceTargetBtn))
        openTip("105844");
}

void ActivityBeginView::onInfoBtnClick()
{
    std::string text;
    // One line for each deed, with its points put into its text. Before the first answer there are
    // no deeds and the tip is empty.
    for (const std::string& id : m_earnPoints)
        text += localText(rowOf(id)->getText("tips"), {rowOf(id)->getText("points")}) + "\n";
    openPopup(TipsView::create(text, 0));
}
