/*
 * Shows a seven-day sign-in calendar with a progress bar, a look at the next day's reward and the
 * button that claims. The state of the calendar lives in PortActController: this view reads it,
 * sends requests through it and redraws when its notifications arrive. Each entry to the stage
 * draws what is known and then asks for data if there is none or the day has changed. A claim puts
 * a wait sign on the button, which goes when the login reward is reported as taken or the view
 * leaves the stage.
 */
#include "view/popup/events/DailyRwdView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/LogInData.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/PortActController.h"
#include "controller/RewardController.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/ServerDay.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/events/DailyCell.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/ShownReward.h"

#include <algorithm>

namespace
{
constexpr Color3B dayColor{147, 138, 91};
// For the day that equals m_currentDay; the other labels get dayColor.
constexpr Color3B lastDayColor{233, 233, 233};

PortActController* port()
{
    return PortActController::getInstance();
}

std::string dayText(int day)
{
    return localText("106036", {std::to_string(day)});
}
} // namespace

DailyRwdView* DailyRwdView::create(int mode)
{
    return createWith<DailyRwdView>(&DailyRwdView::init, mode);
}

// The layout has to be loaded before the texts are set, since loading it binds the labels and the
// button.
bool DailyRwdView::init(int mode)
{
    m_mode = mode;
    loadLayout(this, "qiandaoView");
    m_Description->setString(localText("133189"));
    m_rwdBtn->setTouchPriority(0);
    m_funName->setString(localText("105081"));
    CCCommonUtils::setButtonTitle(m_rwdBtn, localText("111052"));
    observeOnStage(this, PortActController::loginRewardTaken, &DailyRwdView::onRmvWaitInter1);
    observeOnStage(this, PortActController::vipLoginRewardTaken, &DailyRwdView::onRmvWaitInter2);
    // What these three would tell while the view is off stage is made good by onEnter, which draws
    // the calendar and checks its age anyway.
    observeOnStage(this, PortActController::dataInit, &DailyRwdView::showSignIn, Missed::forget);
    observeOnStage(this, newDay, &DailyRwdView::showToday, Missed::forget);
    observeOnStage(this, LogInData::renewed, &DailyRwdView::askIfOld, Missed::forget);
    // Embedded, the view registers for no touches here, so a tap elsewhere in the surrounding
    // panel doesn't reach ccTouchEnded and close everything.
    if (mode == popup)
        touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool DailyRwdView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // "m_day" also begins "m_dayFlag" and "m_dayNode", so the longer names stand before that
    // family.
    return bindMembers(this, target, name, node)
        .MEMBERS(m_bgNode, m_shipPicNode, m_topNode, m_listNode, m_dayNode, m_bottomNode, m_rwdList, m_scNode,
                 m_moveNode, m_touchNode, m_willGetRwd, m_listBg, m_vipLabel, m_tipTxt1, m_tipTxt2, m_tipTxt3,
                 m_funName, m_Description, m_nextDay, m_nextDayNum, m_rwdBtn, m_tipBtn, m_selectSpr,
                 m_curFlag, m_progressBar, m_nextDayGet, m_nextNumBack)
        .asFamily("m_dayFlag", m_dayFlags)
        .asFamily("m_day", m_dayLabels);
}

ControlHandler DailyRwdView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickRwdBtn", &DailyRwdView::onClickRwdBtn)
        .does("onClickTipBtn", &DailyRwdView::onClickTipBtn)
        .does("onSelectClick", &DailyRwdView::onSelectClick)
        .does("onCloseBtnClick", &DailyRwdView::onCloseBtnClick);
}

void DailyRwdView::onEnter()
{
    Node::onEnter();
    showToday(nullptr);
}

void DailyRwdView::onExit()
{
    m_waitInter.remove();
    Node::onExit();
}

Node* DailyRwdView::getGuideNode(const std::string& name)
{
    return name == "reward" ? m_rwdBtn.getObject() : nullptr;
}

// Apart from the view's own visibility: PortActView switches both together when it changes pages.
void DailyRwdView::setListNodeVisible(bool visible)
{
    if (m_listNode)
        m_listNode->setVisible(visible);
}

// The calendar

void DailyRwdView::showToday(RefObject* /*object*/)
{
    // Draws with the data at hand, so the page isn't blank during a request. The observer of
    // dataInit draws again when new data is in.
    showSignIn(nullptr);
    askIfOld(nullptr);
}

/** A new day may begin the calendar anew, and a claim whose answer was lost may have been accepted. */
void DailyRwdView::askIfOld(RefObject* /*object*/)
{
    if (port()->m_dailyRewards.empty() || port()->m_dayChanged)
        port()->startGetDailyRwdData();
}

void DailyRwdView::showSignIn(RefObject* /*object*/)
{
    generateData();
    refreshBtnState();
    refresh();
}

// Rebuilds the whole row, so it can run again after each change of the data without doubling
// cells.
void DailyRwdView::generateData()
{
    m_listNode->removeAllChildren();
    for (int day = 1; day <= std::ssize(port()->m_dailyRewards); ++day)
    {
        DailyCell* cell = DailyCell::create(day, m_listNode);
        // Cells line up with the seven day labels, and later weeks begin again at the left: day 9
        // gives (9 - 1) % 7 = 1, the place of day 2.
        cell->setPosition(m_dayLabels[(day - 1) % days]->getPositionX(),
                          m_listNode->getContentSize().height / 2);
        m_listNode->addChild(cell);
    }
}

void DailyRwdView::refresh()
{
    const int lastDay = port()->m_currentDay;
    for (int i = 0; i < days; ++i)
    {
        const bool isLast = lastDay == i + 1;
        m_dayLabels[i]->setString(dayText(i + 1));
        m_dayLabels[i]->setColor(isLast ? lastDayColor : dayColor);
        // With m_currentDay 3 the flags at 0, 1 and 2 show. With 0 none does, and m_curFlag keeps
        // its place, as it does for a day beyond the seventh.
        m_dayFlags[i]->setVisible(lastDay > i);
        if (isLast)
            m_curFlag->setPosition(m_dayFlags[i]->getPosition());
    }
    // The bar reaches from the first flag to the current one: a way of 300 on a width of 600
    // scales it to 0.5, and day 1 gives 0. The cap keeps it from growing past its full length, and
    // a width of 0 is never divided by.
    const float way = m_curFlag->getPositionX() - m_dayFlags[0]->getPositionX();
    const float width = m_progressBar->getContentSize().width;
    // A redraw may come within the 0.9 seconds of the last one; two running scalings would pull
    // the bar to different ends.
    m_progressBar->stopAllActions();
    m_progressBar->runAction(ScaleTo::create(0.9f, width > 0 ? std::min(way / width, 1.f) : 0, 1));
    refreshNextDayReward();
}

/** Several rewards are a surprise. */
void DailyRwdView::refreshNextDayReward()
{
    constexpr int iconSize = 120;
    const int next = port()->m_currentDay + 1;
    std::string icon = "wenhao.png";
    std::string amount;
    const auto found = port()->m_dailyRewards.find(next);
    // Only a single reward shows its own picture and amount. With no entry, an empty list or
    // several rewards, the preset picture stays and the amount remains empty.
    if (found != port()->m_dailyRewards.end() && found->second.reward && found->second.reward->count() == 1)
    {
        const ShownReward reward = ShownReward::read(found->second.reward->first());
        amount = "×" + std::to_string(reward.amount);
        icon = DailyCell::pictureOf(reward);
    }
    // An empty amount hides the backdrop too, so no bare plate is left behind.
    m_nextNumBack->setVisible(!amount.empty());
    m_nextDayNum->setString(amount);
    // Without a frame the sprite keeps its former picture. The size is fitted afterwards, because
    // a new frame brings its own.
    if (SpriteFrame* frame = CCLoadSprite::getSF(icon))
        m_nextDayGet->initWithSpriteFrame(frame);
    CCCommonUtils::setSpriteMaxSize(m_nextDayGet, iconSize, true);
    m_nextDay->setString(port()->m_isValid ? localText("7100189") : dayText(next));
}

void DailyRwdView::refreshBtnState()
{
    // A nonzero m_isValid means here that the reward has been taken, whatever the name suggests:
    // the button then changes its title and is disabled.
    const bool isClaimed = port()->m_isValid != 0;
    CCCommonUtils::setButtonTitle(m_rwdBtn, localText(isClaimed ? "7100187" : "111052"));
    m_rwdBtn->setEnabled(!isClaimed);
}

// The claim

void DailyRwdView::onClickRwdBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    getDailyReward();
}

void DailyRwdView::getDailyReward()
{
    // The state may have changed since the button was drawn. A reward already taken sends no
    // request and only brings the view up to date.
    if (port()->m_isValid)
    {
        refreshBtnState();
        refresh();
        m_waitInter.remove();
        return;
    }
    // Stays until onRmvWaitInter1 or onExit removes it.
    m_waitInter.showOn(m_rwdBtn);
    // Without an earlier request its two counts mean nothing, so the claim sends zeros.
    if (m_requestNum == 0)
        m_newNum = m_oldNum = 0;
    port()->startGetCheckInRwd(false, m_requestNum, m_newNum, m_oldNum);
}

// Redraws like the VIP reward's handler, but also ends the wait. The VIP reward leaves the sign
// alone, because the sign belongs to the login claim.
void DailyRwdView::onRmvWaitInter1(RefObject* day)
{
    onRmvWaitInter2(day);
    m_waitInter.remove();
}

void DailyRwdView::onRmvWaitInter2(RefObject* /*day*/)
{
    refreshBtnState();
    refresh();
}

void DailyRwdView::onClickTipBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    std::string rules = localText("111060") + "\n" + localText("111061");
    // The first of the three rules is left out on the Xiaomi platform; the order of the other two
    // stays the same.
    if (!GlobalData::shared()->isXiaoMiPlatForm())
        rules = localText("111059") + "\n" + rules;
    openPopup(TipsView::create(rules, static_cast<int>(HorizontalAlignment::left)));
}

void DailyRwdView::onCloseBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PopupViewController::getInstance()->removeAllPopupView();
}

// Accepts each touch, because ccTouchEnded follows only for accepted ones. Where the finger lifts
// decides, not where it came down.
bool DailyRwdView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

void DailyRwdView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_scNode, touch))
        PopupViewController::getInstance()->removeAllPopupView();
}
