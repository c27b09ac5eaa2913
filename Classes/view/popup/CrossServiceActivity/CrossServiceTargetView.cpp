/*
 * Shows the war between servers on four tabs: an introduction with the clock, the current target
 * with its rewards, and two rankings. init builds the page and lists, asks the server for scores,
 * and opens the targets when one is complete. getData keeps the whole reply in m_scoreData; the
 * ranking tabs read it through showRanking, which picks the kingdom or player part by a Ranking
 * record and lets the score count up. Targets come from QuestController instead, and changes there
 * reach freshScrollView after a short delay. selectTab sets m_tabIndex, on which freshScrollView
 * and the ranking cells depend.
 */
#include "view/popup/CrossServiceActivity/CrossServiceTargetView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/ParticleFireAni.h"
#include "Net/command/CrossServerCommands.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "controller/QuestController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/files/UserDefaults.h"
#include "model/QuestInfo.h"
#include "view/popup/CrossServiceActivity/ActivityRankCell.h"
#include "view/popup/CrossServiceActivity/LianShengView.h"
#include "view/popup/CrossServiceActivity/ServerWar.h"
#include "view/popup/alliance/AllianceActivityRewardCell.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

/** Where a ranking stands in the reply, and its words. */
struct CrossServiceTargetView::Ranking
{
    const char* part; // and in it, the score
    const char* place;
    const char* bestPlace;
    const char* captions[3];
    // Separate for each ranking, since countUp starts from the value saved here.
    const char* lastScore; // in the user defaults
};

namespace
{
// Stretches the wall sideways on HD screens; fitHeight divides by it too.
constexpr float padStretch = 2.4f;

void emptyAndAddFire(Node* holder)
{
    // The tab can be chosen again and again; without emptying, fires would pile up.
    holder->removeAllChildren();
    holder->addChild(ParticleFireAni::create());
}

ScrollView* addScrollView(Node* holder)
{
    ScrollView* view = scrollIn(holder, 1);
    return view;
}
} // namespace

CrossServiceTargetView* CrossServiceTargetView::create()
{
    return createWith<CrossServiceTargetView>(&CrossServiceTargetView::init);
}

bool CrossServiceTargetView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {500, 11, 502, 7, 8, 506, 208, 305, 504, 101});
    // Added before the layout so that the layout is drawn over it.
    addWall();
    loadLayout(this, "CrossServiceTargetView");
    setTitleName(localText("138000"));
    fitHeight();
    writeTexts();
    addLists();
    if (ActivityEventObj* war = ServerWar::announced())
    {
        m_ckfEvent = war;
        m_nameTxt->setString(war->name);
    }
    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, QuestController::questStateUpdate, &CrossServiceTargetView::refreshTarget);
    tickOnStage(this, &CrossServiceTargetView::updateTime);
    updateTime(0);
    askServer();
    // Comes after addLists, because choosing the targets fills m_rewardScrollView.
    selectTab(ServerWar::hasCompleteTarget() ? targets : introduction);
    return true;
}

void CrossServiceTargetView::addWall()
{
    constexpr const char* frame = "technology_09.png";
    SpriteBatch* wall = SpriteBatch::createWithTexture(CCLoadSprite::loadResource(frame)->getTexture());
    const int top = static_cast<int>(Director::shared()->getWinSize().height);
    for (int y = -500; y < top;)
    {
        Sprite* tile = CCLoadSprite::createSprite(frame);
        tile->setAnchorPoint({0, 1});
        tile->setPosition(0, static_cast<float>(y));
        wall->addChild(tile);
        // A frame without height would otherwise leave y unchanged and never end the loop.
        y += std::max(static_cast<int>(tile->getContentSize().height), 1);
    }
    if (isHD())
        wall->setScaleX(padStretch);
    addChild(wall);
}

// The lists grow downward by the added height and the bottom row moves down by the same, so they
// stay in line. On HD the result of stretchBG is replaced: a height of 2248 gives 200 / 2.4, cut
// to 83.
void CrossServiceTargetView::fitHeight()
{
    float added = stretchBG(m_viewBg);
    if (isHD())
        added = std::trunc(std::trunc(Director::shared()->getWinSize().height - 2048) / padStretch);
    m_viewBg->setVisible(false);
    for (Node* list : partsOf(m_tableNode, m_scNode, m_rewardNode))
        growDownward(list, added);
    m_bottomNode->moveBy(0, -added);
}

void CrossServiceTargetView::writeTexts()
{
    for (Button* tab : {m_tab1.getObject(), m_tab2.getObject(), m_tab3.getObject(), m_tab4.getObject()})
        if (tab)
            tab->setTouchPriority(1);
    m_tabTxt1->setString(localText("138056"));
    m_tabTxt2->setString(localText("138025"));
    m_tabTxt3->setString(localText("138027"));
    m_tabTxt4->setString(localText("138026"));
    m_targetTip->setString(localText("138089"));
    CCCommonUtils::setButtonTitle(m_helpBtn, localText("138082"));
    CCCommonUtils::setButtonTitle(m_rwdBtn, localText("101313"));
    m_rwdBtn->setBackgroundSpriteForState(CCLoadSprite::createScale9Sprite("Btn_grey.png"),
                                          ControlState::disabled);
}

void CrossServiceTargetView::addLists()
{
    constexpr float introductionHeight = 1000;
    // The callbacks read m_rankRows and m_tabIndex when the list asks, so showRanking has to
    // change the rows and then reload. Sizes are asked per row, as the last one is of another
    // kind.
    m_rankTableView = ListView::in(
        m_tableNode, {640, 70}, [this] { return m_rankRows.size(); },
        [this](int i) {
            return m_rankTableView->cell<ActivityRankCell>(m_rankRows[i].getObject(), m_tableNode,
                                                           m_tabIndex);
        });
    m_rankTableView->setCellSizes([this](int i) { return ActivityRankCell::sizeOf(m_rankRows[i]); });
    m_rankTableView->setTouchPriority(1);

    m_introScrollView = addScrollView(m_scNode);
    m_introNode->removeFromParent(false);
    m_introNode->moveBy(0, 320);
    m_introScrollView->addChild(m_introNode);
    showFromTop(m_introScrollView, introductionHeight);
    m_rewardScrollView = addScrollView(m_rewardNode);
}

void CrossServiceTargetView::askServer()
{
    request(this, new CrossServerScoreCommand("")).spinIn(m_scNode).then(&CrossServiceTargetView::getData);
    // The rewards are shared through the controller, so an earlier window may have fetched them
    // already.
    if (ActivityController::getInstance()->getCkfMemberReward()->count() == 0)
        request(this, new CKFRewardInfoCommand()).then(&CrossServiceTargetView::getData2);
}

bool CrossServiceTargetView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_btnClose, m_tab1, m_tab2, m_tab3, m_tab4, m_tabTxt1, m_tabTxt2, m_tabTxt3, m_tabTxt4,
                 m_titleTxt, m_tableNode, m_clickArea, m_timeTxt, m_txt1, m_txt2, m_txt3, m_txt1Value,
                 m_txt2Value, m_txt3Value, m_scNode, m_tabRewardNode1, m_tabNode1, m_rankNode, m_viewBg,
                 m_introNode, m_nameTxt, m_descTxt, m_helpBtn, m_parNode, m_scoreNode, m_targetTip,
                 m_targetNode, m_perTxt, m_rwdBtn, m_taskNameTxt, m_rewardTxt, m_helpTip, m_tastTxt,
                 m_helpTxt, m_rewardNode, m_perSpr, m_taskIcon, m_fireNode1, m_fireNode2, m_bottomNode);
}

ControlHandler CrossServiceTargetView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onCloseClick", &CrossServiceTargetView::onCloseClick)
        .does("onClickTab1", &CrossServiceTargetView::onClickTab1)
        .does("onClickTab2", &CrossServiceTargetView::onClickTab2)
        .does("onClickTab3", &CrossServiceTargetView::onClickTab3)
        .does("onClickTab4", &CrossServiceTargetView::onClickTab4)
        .does("onClickHelpBtn", &CrossServiceTargetView::onClickHelpBtn)
        .does("onInfoClick", &CrossServiceTargetView::onInfoClick)
        .does("onClickRwdBtn", &CrossServiceTargetView::onClickRwdBtn)
        .does("onLianShengClick", &CrossServiceTargetView::onLianShengClick);
}

bool CrossServiceTargetView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

void CrossServiceTargetView::updateTime(float /*seconds*/)
{
    if (!m_ckfEvent)
        return;
    // While the war runs, the description gains two lines, the time left of the whole war and of
    // the round; in other phases it stands alone.
    std::string text = m_ckfEvent->desc;
    if (ServerWar::phaseOf(*m_ckfEvent) == ServerWar::Phase::running)
    {
        const int left = m_ckfEvent->endTime - worldTime();
        const int leftOfRound = ServerWar::secondsLeftOfRound(m_ckfEvent->endTime);
        m_timeTxt->setString(localText("138030", {CC_SECTOA(leftOfRound)}));
        text += "\n" + localText("138114", {CC_SECTOA(left)}) + "\n" + localText("138115") +
                CC_SECTOA(leftOfRound);
    }
    else
        m_timeTxt->setString("");
    m_descTxt->setString(text);
}

void CrossServiceTargetView::selectTab(Tab tab)
{
    constexpr Color3B chosen(255, 206, 87);
    constexpr Color3B other(104, 88, 73);
    // The loop uses the Tab values as index, so this order must match the enum.
    const std::pair<Button*, CCLabelQJ*> tabs[] = {
        {m_tab1, m_tabTxt1}, {m_tab2, m_tabTxt2}, {m_tab3, m_tabTxt3}, {m_tab4, m_tabTxt4}};
    for (int i = introduction; i <= players; ++i)
    {
        // The open tab is disabled, so it cannot be tapped a second time.
        if (tabs[i].first)
            tabs[i].first->setEnabled(i != tab);
        if (tabs[i].second)
            tabs[i].second->setColor(i == tab ? chosen : other);
    }
    // Must be set before freshScrollView, which gives up on a tab other than targets.
    m_tabIndex = tab;
    if (tab == targets)
    {
        freshScrollView();
        emptyAndAddFire(m_fireNode1);
        emptyAndAddFire(m_fireNode2);
    }
    m_introNode->setVisible(tab == introduction);
    m_scNode->setVisible(tab == introduction || tab == targets);
    m_targetNode->setVisible(tab == targets);
    m_rankNode->setVisible(tab == kingdoms || tab == players);
}

// The targets

std::vector<QuestInfo*> CrossServiceTargetView::sortedTargets() const
{
    std::vector<QuestInfo*> all;
    for (const auto& [id, task] : QuestController::getInstance()->m_ckfTasks)
        if (task->type == QuestInfo::crossServer)
            all.push_back(task);
    const auto isComplete = [](const QuestInfo* task) { return task->state == QuestInfo::complete; };
    // Complete targets come first and are sorted by phase; the others keep the order of the map.
    // With phase 3 complete, 1 open and 2 complete, the order becomes 2, 3, 1.
    const auto others = std::stable_partition(all.begin(), all.end(), isComplete);
    std::stable_sort(all.begin(), others,
                     [](const QuestInfo* one, const QuestInfo* other)
                     { return one->currPhase < other->currPhase; });
    return all;
}

void CrossServiceTargetView::freshScrollView()
{
    if (m_tabIndex != targets)
        return;
    // The page has room for the first of the sorted targets alone, so a claimable one wins.
    const std::vector<QuestInfo*> all = sortedTargets();
    if (!all.empty())
        showTarget(*all[0]);
    // With no target so far, the tip is the one part visible.
    const bool hasShownOne = !m_currentTargetId.empty(); // else the page has only samples
    for (Node* part : m_targetNode->getChildren())
        part->setVisible(part == m_targetTip ? all.empty() : hasShownOne);
}

void CrossServiceTargetView::showTarget(const QuestInfo& target)
{
    constexpr Size fullBar(500, 26);
    m_currentTargetId = target.id;
    m_taskNameTxt->setString(localText(
        "138028", {std::to_string(target.currPhase), std::to_string(target.maxPhase), target.name}));
    m_perTxt->setString(CC_CMDITOAD(std::min(target.num, target.para2)) + "/" + CC_CMDITOAD(target.para2));
    // A count of 30 toward 120 gives 0.25 and a bar 125 wide; 150 is capped to the full 500. The
    // comparison also keeps a goal of 0 from being divided by when the count is 0 or more.
    const double share = target.num >= target.para2 ? 1 : static_cast<double>(target.num) / target.para2;
    m_perSpr->setContentSize({fullBar.width * static_cast<float>(share), fullBar.height});
    m_helpTxt->setString(localText("138107"));
    m_helpTip->setString(target.description);
    m_rewardTxt->setString(localText("138108"));
    m_tastTxt->setString(target.name);
    showIcon(target);
    if (target.reward)
        showRewards(target.reward);
    // A claim still under way blocks the next one, whichever target is shown.
    m_rwdBtn->setEnabled(target.state == QuestInfo::complete &&
                         !QuestController::getInstance()->m_isGettingReward);
}

void CrossServiceTargetView::showIcon(const QuestInfo& target)
{
    m_taskIcon->removeAllChildren();
    Sprite* icon = CCLoadSprite::createSprite(target.icon1);
    m_taskIcon->addChild(icon);
    if (target.icon2.empty())
        return;
    Sprite* badge = CCLoadSprite::createSprite(target.icon2);
    const Size size = icon->getContentSize();
    const Size badgeSize = badge->getContentSize();
    // Puts the badge in the lower right corner of the centred icon: 100 by 100 with a badge of 40
    // by 40 gives (30, -30).
    badge->setPosition((size.width - badgeSize.width) / 2, -(size.height - badgeSize.height) / 2);
    m_taskIcon->addChild(badge);
}

void CrossServiceTargetView::showRewards(const ValueArray* rewards)
{
    constexpr int rowHeight = 90;
    m_rewardScrollView->removeAllChildren();
    // Rows are laid from the top down: three make a height of 270 and stand at 180, 90 and 0.
    int y = rewards->count() * rowHeight;
    showFromTop(m_rewardScrollView, static_cast<float>(y));
    for (ValueDict* reward : recordsOf(rewards))
    {
        Node* row = AllianceActivityRewardCell::create(reward);
        row->setPosition(25, static_cast<float>(y -= rowHeight));
        m_rewardScrollView->addChild(row);
    }
}

/** Many quests may change at once. */
void CrossServiceTargetView::refreshTarget(RefObject* /*unused*/)
{
    if (m_tabIndex != targets)
        return;
    // Each new change restarts the half second, so a burst ends in one redraw.
    unschedule(&CrossServiceTargetView::delayFresh);
    scheduleOnce(&CrossServiceTargetView::delayFresh, 0.5f);
}

void CrossServiceTargetView::delayFresh(float /*seconds*/)
{
    // The tab may have changed during the delay; freshScrollView checks it again.
    freshScrollView();
}

void CrossServiceTargetView::onClickRwdBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // Disabled right away against a double claim; showTarget enables it again if the target it
    // shows next is complete and no claim is under way.
    m_rwdBtn->setEnabled(false);
    playTimeline("Change");
    QuestController::getInstance()->getReward(m_currentTargetId);
}

// The rankings

void CrossServiceTargetView::getData(ValueDict* reply)
{
    // Draws nothing itself; a ranking tab opened before this finds m_scoreData null and shows no
    // score.
    m_scoreData = reply;
    for (const char* part : {"userScore", "kingdomScore"})
        if (const ValueDict* ranking = reply->getDict(part))
        {
            // Places are counted from 0 for each list separately and written into the rows, which
            // the cells later receive.
            int place = 0;
            for (ValueDict* row : ranking->records("rankList"))
                row->set(ActivityRankCell::rankKey, std::to_string(place++));
        }
}

void CrossServiceTargetView::getData2(ValueDict* reply)
{
    ServerWar::keepRewards(reply);
}

void CrossServiceTargetView::showRanking(const Ranking& ranking)
{
    m_rankRows.clear();
    // A count may still be pulsing from the other ranking.
    m_scoreNode->stopAllActions();
    const ValueDict* part = m_scoreData ? m_scoreData->getDict(ranking.part) : nullptr;
    if (part)
    {
        for (ValueDict* row : part->records("rankList"))
            m_rankRows.emplace_back(row);
        // An extra row at the end, told apart by buttonRow in place of a rank.
        ValueDict* buttons = ValueDict::create();
        buttons->set(ActivityRankCell::rankKey, std::to_string(ActivityRankCell::buttonRow));
        m_rankRows.emplace_back(buttons);
    }
    m_rankTableView->reloadData();
    if (!part)
        return showNoScore();

    m_txt1->setString(localText(ranking.captions[0], {""}));
    m_txt2->setString(localText(ranking.captions[1], {""}));
    m_txt3->setString(localText(ranking.captions[2], {""}));
    m_txt2Value->setString(CC_CMDITOA(part->getInt(ranking.place)));
    m_txt3Value->setString(CC_CMDITOA(part->getInt(ranking.bestPlace)));
    UserDefaults* saved = UserDefaults::shared();
    const double score = part->getDouble(ranking.part);
    // Starts from the lower of saved and current score, so a fall from 900 to 200 shows 200 at
    // once and never counts down. The new score is saved before the count ends, so leaving early
    // does not repeat it.
    countUp(std::min(realOf(saved->getText(ranking.lastScore)), score), score);
    saved->setText(ranking.lastScore, CC_ITOA(score));
    saved->flush();
}

/** Until the server has told one. */
void CrossServiceTargetView::showNoScore()
{
    // Otherwise a running count would write into the value label just emptied.
    unschedule(&CrossServiceTargetView::updateScore);
    for (const auto& label : {m_txt1, m_txt2, m_txt3, m_txt1Value, m_txt2Value, m_txt3Value})
        label->setString("");
}

/** From what the player saw last. */
void CrossServiceTargetView::countUp(double from, double to)
{
    constexpr int frames = 15;
    m_shownScore = from;
    m_scoreGoal = to;
    // From 100 to 400 the score moves by 20 for 15 frames; from 100 to 105 a step would be a
    // third, so the minimum of 1 finishes in 5. An unchanged score stops on the first update.
    m_scoreStep = std::max((to - from) / frames, 1.0);
    m_txt1Value->setString(CC_CMDITOAD(from));
    m_scoreNode->runAction(
        RepeatForever::create(Sequence::create(ScaleTo::create(0.08f, 1.2f), ScaleTo::create(0.06f, 1.1f))));
    unschedule(&CrossServiceTargetView::updateScore);
    schedule(&CrossServiceTargetView::updateScore);
}

void CrossServiceTargetView::updateScore(float /*seconds*/)
{
    m_shownScore += m_scoreStep;
    // The last step may pass the goal, so the value is set to it exactly; the pulse stops with it
    // and the scale, left anywhere by the action, returns to 1.
    if (m_shownScore >= m_scoreGoal)
    {
        m_shownScore = m_scoreGoal;
        unschedule(&CrossServiceTargetView::updateScore);
        m_scoreNode->stopAllActions();
        m_scoreNode->setScale(1);
    }
    m_txt1Value->setString(CC_CMDITOAD(m_shownScore));
}

// Buttons

void CrossServiceTargetView::onCloseClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}

void CrossServiceTargetView::onClickTab1(RefObject* /*sender*/, unsigned /*event*/)
{
    selectTab(introduction);
}

void CrossServiceTargetView::onClickTab2(RefObject* /*sender*/, unsigned /*event*/)
{
    selectTab(targets);
}

void CrossServiceTargetView::onClickTab3(RefObject* /*sender*/, unsigned /*event*/)
{
    // selectTab goes first: the cells that showRanking reloads are given m_tabIndex.
    selectTab(kingdoms);
    showRanking({"kingdomScore",
                 "kingdomRank",
                 "kingdomMaxRank",
                 {"138031", "138032", "138033"},
                 "crossServerKingdomScore"});
}

void CrossServiceTargetView::onClickTab4(RefObject* /*sender*/, unsigned /*event*/)
{
    selectTab(players);
    showRanking(
        {"userScore", "userRank", "userMaxRank", {"138034", "138035", "138036"}, "crossServerUserScore"});
}

void CrossServiceTargetView::onClickHelpBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    CCCommonUtils::showHelpShiftSingleFAQ("45209");
}

void CrossServiceTargetView::onInfoClick(RefObject* /*sender*/, unsigned /*event*/)
{
    ServerWar::openScoreTable();
}

void CrossServiceTargetView::onLianShengClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (ActivityController::getInstance()->checkLianShengOpen())
        openPopup(LianShengView::create());
    else
        hint("E100008");
}
