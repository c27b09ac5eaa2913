/*
 * Shows alliance members with their donations in a scrolling list under three tabs. A request and
 * its answer are kept apart: a command goes out, a notice later calls refreashData, and updateInfo
 * copies the open tab's list out of GlobalData and reloads the rows. The lists for today and the
 * week have an end time, which a timer counts down and after which the list is asked for again. A
 * row fills itself from one member and its index, and a tap on it opens a panel about that member.
 */
#include "view/popup/alliance/AllianceDonateRankView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/GUI/ZVHeadImgNode.h"
#include "Ext/ScalarIn.h"
#include "Net/command/RankingCommands.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "controller/SoundController.h"
#include "engine/control/Button.h"
#include "engine/control/HitTest.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/AllianceDonateInfo.h"
#include "model/GlobalData.h"
#include "view/popup/lord/PlayerInfoBtnPopUpView.h"
#include "view/popup/lord/RoleInfoView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <utility>

namespace
{
// The limit given to isTap, which tells a tap on a row from a drag of the list.
constexpr float tapLimit = 20;
constexpr Color3B ownColor = {250, 224, 143};
constexpr Color3B otherColor = {201, 188, 149};

using Ranking = std::vector<CCSafeObject<AllianceDonateInfo>>;

// Erases the first row with this uid in place and tells whether there was one, so a caller can
// redraw only after a real change.
bool removeMember(Ranking& ranking, const std::string& uid)
{
    const auto member = std::ranges::find(ranking, uid, [](const auto& row) { return row->uid; });
    if (member == ranking.end())
        return false;
    ranking.erase(member);
    return true;
}
} // namespace

AllianceDonateRankView* AllianceDonateRankView::create(int /*unused*/)
{
    return createWith<AllianceDonateRankView>(&AllianceDonateRankView::init);
}

bool AllianceDonateRankView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {7});
    loadLayout(this, "AllianceDonateRank");
    setTitleName(localText("115823"));
    float growth = stretchBG(m_buildBG);
    // On an HD screen the growth is what the window has above 2048, not what stretchBG returned: a
    // height of 2732 gives 684.
    if (isHD())
        growth = std::trunc(Director::shared()->getWinSize().height - 2048);
    growDownward(m_infoList, growth);

    CCCommonUtils::setButtonTitle(m_todayBtn, localText("115812"));
    CCCommonUtils::setButtonTitle(m_historyBtn, localText("115813"));
    CCCommonUtils::setButtonTitle(m_weekBtn, localText("115300"));
    m_timeTitleText->setString(localText("115824", {""}));
    m_textTitles[0]->setString(localText("115825"));
    m_textTitles[1]->setString(localText("115811"));
    m_textTitles[2]->setString(localText("115810"));
    // Both callbacks read m_data when they are called, so a change of m_data must be followed by
    // reloadData for the row count and the cells to agree.
    m_tabView = ListView::in(
        m_infoList, byScreen(Size(630, 120), Size(1500, 200)), [this] { return m_data.size(); },
        [this](int i) { return m_tabView->cell<AllianceDonateRankCell>(m_data[i].getObject(), i); });
    m_tabView->setTouchPriority(1);
    // Only the request goes out here; m_data is empty until a notice leads to updateInfo.
    getTodayRankData();

    // The three answers share one handler that draws the open tab, so a late answer for another
    // tab does not switch the page.
    observeOnStage(this, "al.donate.rank.all", &AllianceDonateRankView::refreashData);
    observeOnStage(this, "al.donate.rank.today", &AllianceDonateRankView::refreashData);
    observeOnStage(this, "al.donate.rank.week", &AllianceDonateRankView::refreashData);
    observeOnStage(this, AllianceManager::memberChange, &AllianceDonateRankView::refreshDataByUid);
    return true;
}

bool AllianceDonateRankView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_todayBtn, m_historyBtn, m_weekBtn, m_infoList, m_buildBG, m_timeNode, m_timeTitleText,
                 m_timeLeftText)
        .asFamily("m_textTitle", m_textTitles);
}

ControlHandler AllianceDonateRankView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickTodayBtn", &AllianceDonateRankView::onClickTodayBtn)
        .does("onClickHistoryBtn", &AllianceDonateRankView::onClickHistoryBtn)
        .does("onClickWeekBtn", &AllianceDonateRankView::onClickWeekBtn);
}

void AllianceDonateRankView::ask(CommandBase* command)
{
    // The request gets no callback of its own, because the rows come through the notices that init
    // observes.
    request(this, command).waitOnScreen().send();
}

void AllianceDonateRankView::getAllRankData()
{
    ask(new AllianceDonateAllCommand);
}

void AllianceDonateRankView::getTodayRankData()
{
    ask(new AllianceDonateTodayCommand);
}

void AllianceDonateRankView::getWeekRandData()
{
    ask(new AllianceDonateWeekCommand);
}

void AllianceDonateRankView::openTab(int tab)
{
    if (m_type == tab)
        return;
    // Must be read before updateInfo, which sets m_weekRequested. On the first visit to the week
    // tab this is false, so the request from updateInfo is not followed by a second one from
    // askAgain.
    const bool isKnown = tab == today || (tab == week && m_weekRequested);
    m_type = tab;
    updateInfo();
    if (isKnown && !m_data.empty() && m_refreshTime < worldTime())
        askAgain(); // its time ran out under another tab
}

// Runs after a change of tab and after each notice, so it has to bear repeated calls. The flags
// keep it from asking twice, and the timer is set up anew from the list that is shown.
void AllianceDonateRankView::updateInfo()
{
    m_timeNode->setVisible(m_type != allTime);
    m_todayBtn->setEnabled(m_type != today);
    m_historyBtn->setEnabled(m_type != allTime);
    m_weekBtn->setEnabled(m_type != week);
    // The exchange sets the flag and returns its old value: the first call asks and leaves, and
    // the call that the answer causes finds true and goes on to draw.
    if (m_type == allTime && !std::exchange(m_allRequested, true))
        return getAllRankData(); // the rows of the last tab stay until then
    // Unlike the all-time tab, this one goes on after asking and shows the weekly list that
    // GlobalData holds at the moment.
    if (m_type == week && !std::exchange(m_weekRequested, true))
        getWeekRandData();
    GlobalData* global = GlobalData::shared();
    // This is a copy, so a row erased from GlobalData stays on the page until updateInfo runs
    // again.
    m_data = m_type == today     ? global->allianceDonateToday
             : m_type == allTime ? global->allianceDonateAll
                                 : global->allianceDonateWeek;
    if (m_type != allTime && !m_data.empty())
    {
        // The first row speaks for the whole list, which is why an empty one is kept out above.
        m_refreshTime = m_data.front()->refreshTime;
        unschedule(&AllianceDonateRankView::onTimer);
        // A time that has passed already would have the list asked for again and again.
        if (m_refreshTime >= worldTime())
        {
            // Called by hand so that the label is right at once and not only after the first
            // second.
            onTimer(0);
            schedule(&AllianceDonateRankView::onTimer, 1);
        }
        else
            m_timeLeftText->setString(getTimeStr(0));
    }
    m_tabView->reloadData();
}

// Changes the lists in GlobalData, not m_data; the redraw through refreashData then copies the
// open tab's list again.
void AllianceDonateRankView::refreshDataByUid(RefObject* uid)
{
    const std::string member = textIn(uid);
    GlobalData* global = GlobalData::shared();
    removeMember(global->allianceDonateAll, member);
    if (removeMember(global->allianceDonateToday, member))
        refreashData(nullptr);
}

void AllianceDonateRankView::onTimer(float /*seconds*/)
{
    // The timer is not stopped for the all-time tab, its ticks just do nothing there.
    if (m_type == allTime)
        return;
    // The cast cuts toward zero, so a difference of -0.4 still counts as 0 and shows a finished
    // countdown, while -1 leads to a new request.
    const int remaining = static_cast<int>(m_refreshTime - worldTime());
    if (remaining >= 0)
        return m_timeLeftText->setString(getTimeStr(remaining));
    // Stopped before asking, or each further second would send one more request until the answer
    // is there.
    unschedule(&AllianceDonateRankView::onTimer);
    askAgain();
}

// Callers must rule out the all-time tab, since whatever is not today is treated as the week. Both
// do: openTab through isKnown, onTimer by its early return.
void AllianceDonateRankView::askAgain()
{
    if (m_type == today)
        getTodayRankData();
    else
        getWeekRandData();
}

// Puts whole days in front and leaves the rest to the countdown: 90061 seconds give 1 with text
// 103005, then the countdown of 3661. Below 86400 the day part is left out.
std::string AllianceDonateRankView::getTimeStr(int seconds)
{
    constexpr int day = 86400;
    const std::string days = seconds >= day ? std::to_string(seconds / day) + localText("103005") + " " : "";
    return days + CCCommonUtils::timeLeftToCountDown(seconds % day);
}

// A member

AllianceDonateRankCell* AllianceDonateRankCell::create(AllianceDonateInfo* member, int index)
{
    return createWith<AllianceDonateRankCell>(&AllianceDonateRankCell::init, member, index);
}

// The layout has to be loaded before setData, which writes into its nodes, and m_headImgNode has
// to exist by then for members with a custom picture.
bool AllianceDonateRankCell::init(AllianceDonateInfo* member, int index)
{
    CCBLoadFile("AllianceDonateRankCell", this, this);
    m_headImgNode = ZVHeadImgNode::create();
    setData(member, index);
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool AllianceDonateRankCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_hintBGNode, m_headNode, m_rankNode, m_text1, m_text2, m_text3, m_numText)
        .asFamily("m_numspr", m_numsprs)
        .asFamily("m_sprBG", m_sprBGs)
        .MEMBERS(m_sprBG4, m_selfheadSpr, m_otherheadSpr);
}

void AllianceDonateRankCell::setData(AllianceDonateInfo* member, int index)
{
    constexpr int headSize = 109;
    m_info = member;
    // Without this, a second call for another member would stack pictures on the old ones.
    m_headNode->removeAllChildren();
    m_rankNode->removeAllChildren();
    const std::string picture = member->pic.empty() ? "guidePlayerIcon.png" : member->pic + ".png";
    m_headNode->addChild(CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(picture), headSize));
    // A custom picture is requested on top of the built-in one, not in its place.
    if (CCCommonUtils::isUseCustomPic(member->picVer))
        m_headImgNode->initHeadImgUrl2(
            m_headNode, CCCommonUtils::getCustomPicUrl(member->uid, member->picVer), 1, headSize, true);
    // The rank is part of the picture's name: rank 4 takes Alliance_R4.png.
    Sprite* rank = CCLoadSprite::createSprite("Alliance_R" + std::to_string(member->rank) + ".png");
    rank->setScale(0.5f);
    m_rankNode->addChild(rank);

    showPlace(index);
    m_text1->setString(member->name);
    m_text2->setString(CC_CMDITOA(member->donation));
    m_text3->setString(CC_CMDITOA(member->alliance_honor));
}

// Needs m_info, so setData stores the member first. Index 0 shows the first medal picture, index 3
// shows the number 4. The player's own row has m_sprBG4 as its background at whatever place, so
// the medal backgrounds are kept for others.
void AllianceDonateRankCell::showPlace(int index)
{
    const bool isOwn = m_info->uid == player().uid;
    for (int i = 0; i < medals; ++i)
    {
        m_numsprs[i]->setVisible(i == index);
        m_sprBGs[i]->setVisible(i == index && !isOwn);
    }
    m_numText->setVisible(index >= medals);
    m_numText->setString(std::to_string(index + 1));

    m_selfheadSpr->setVisible(isOwn);
    m_sprBG4->setVisible(isOwn);
    m_otherheadSpr->setVisible(!isOwn);
    const Color3B color = isOwn ? ownColor : otherColor;
    m_text1->setColor(color);
    m_text2->setColor(color);
    m_text3->setColor(color);
}

bool AllianceDonateRankCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // A row partly scrolled out of the list takes no touch on its hidden part.
    return isTouchInside(m_hintBGNode, touch) && isTouchUnclipped(this, touch);
}

void AllianceDonateRankCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The finger must also leave the screen on the row, and without having dragged the list.
    if (!isTap(touch, tapLimit) || !isTouchInside(m_hintBGNode, touch))
        return;
    SoundController::sharedSound()->playEffects("ui_confirm");
    // The player's own row opens his role panel, another member's row a menu of buttons for that
    // member.
    if (m_info->uid == player().uid)
    {
        openPanel(RoleInfoView::create(&player(), 1, "", "", ""));
        return;
    }
    PlayerInfoBtnPopUpView* menu = PlayerInfoBtnPopUpView::create("");
    if (menu)
        menu->InitBtns(m_info);
    openPopup(menu);
}
