/*
 * A panel with two pages, the timed exchange and the daily sign-in, and a button for each. On
 * entering it looks at what PortActController already has, builds a page for each part that is up
 * to date and requests the rest under a wait sign. Answers arrive through retData, which builds
 * the missing page, and a page is shown only once isComplete holds. A failed request merely ends
 * the wait.
 */
#include "view/popup/events/PortActView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/ScalarIn.h"
#include "controller/ActivityController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PortActController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "model/GlobalData.h"
#include "view/popup/city/TimeExchangeView.h"
#include "view/popup/events/DailyRwdView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/OnStage.h"

#include <cmath>

namespace
{
constexpr float pageBottom = -682;
// On large tablets the sign-in page needs its own position; the exchange page uses pageBottom
// everywhere.
constexpr float signInBottomOnPad = -1713;

PortActController* port()
{
    return PortActController::getInstance();
}
} // namespace

PortActView* PortActView::create(int openDailyFirst, int openVipOnClose)
{
    return createWith<PortActView>(static_cast<bool (PortActView::*)(int, int)>(&PortActView::init),
                                   openDailyFirst, openVipOnClose);
}

PortActView::~PortActView()
{
    // Done in the destructor, so it happens whichever way the panel was closed. Values other than
    // 1 do nothing.
    if (m_openVipOnClose == 1)
        ActivityController::getInstance()->enterGameOpenView(1);
}

bool PortActView::init(int openDailyFirst, int openVipOnClose)
{
    m_openDailyFirst = openDailyFirst;
    m_openVipOnClose = openVipOnClose;
    PopupBaseView::init();
    setIsHDPanel(true);
    loadLayout(this, "PortActView");
    // Moves by whole units: an extended height of 85.6 gives -85.
    m_bgContainer->moveBy(0, -std::trunc(getExtendHeight()));
    setTitleName(localText("105079"));
    CCCommonUtils::setButtonTitle(m_timeRwdBtn, localText("105080"));
    CCCommonUtils::setButtonTitle(m_dailyRwdBtn, localText("105081"));
    observeOnStage(this, PortActController::dataInit, &PortActView::retData);
    observeOnStage(this, PortActController::dataFailed, &PortActView::endWait);
    return true;
}

void PortActView::pressReturn()
{
    // The guide hears of the press before the base handles it, as the panel may be on its way out
    // afterwards.
    tellGuide("DAILY_back");
    PopupBaseView::pressReturn();
}

bool PortActView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_bgContainer, m_mainNode, m_timeRwdBtn, m_dailyRwdBtn, m_actNode, m_touchReturnNode);
}

ControlHandler PortActView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickTimeRwdBtn", &PortActView::onClickTimeRwdBtn)
        .does("onClickDailyRwdBtn", &PortActView::onClickDailyRwdBtn);
}

Node* PortActView::getGuideNode(const std::string& name)
{
    // Until the sign-in page exists even "back" gives null. Afterwards every other name is passed
    // on to that page.
    if (!m_dailyRwdView)
        return nullptr;
    return name == "back" ? UIComponent::getInstance()->m_popupReturnBtn : m_dailyRwdView->getGuideNode(name);
}

void PortActView::onEnter()
{
    PopupBaseView::onEnter();
    // With both pages built, coming back to the stage asks for nothing here.
    if (!isComplete())
        requestData();
    GlobalData::shared()->portEventOpen = true;
}

void PortActView::onExit()
{
    // An answer may still be due when the panel leaves, so the sign doesn't wait for it.
    m_wait.remove();
    PopupBaseView::onExit();
    GlobalData::shared()->portEventOpen = false;
}

// The data

void PortActView::showWait()
{
    const Size window = Director::shared()->getWinSize();
    // The place lies below the panel's origin: a window of 640 by 1136 gives 320 and -568.
    if (Node* sign = m_wait.showOn(this))
        sign->setPosition(window.width / 2, -window.height / 2);
}

void PortActView::endWait(RefObject* /*unused*/)
{
    m_wait.remove();
}

void PortActView::requestData()
{
    // With both parts at hand only their age is in question. If either is missing, both are
    // requested.
    if (!port()->m_timeRewards.empty() && !port()->m_dailyRewards.empty())
    {
        refreshData();
        return;
    }
    port()->startGetExchangeData(0);
    port()->startGetDailyRwdData();
    showWait();
}

/** Asks again for what is of another day, or of another level of the main city. */
void PortActView::refreshData()
{
    const bool isTimeOld =
        port()->isNewDay() || port()->m_castleLV != FunBuildController::getInstance()->getMainCityLv();
    const bool isSignInOld = port()->m_dayChanged;
    // A part that is still good gets its page at once. An outdated one gets none here; retData
    // builds it when the answer comes.
    if (isTimeOld)
        port()->startGetExchangeData(0);
    else
        addTimeExchange();
    if (isSignInOld)
        port()->startGetDailyRwdData();
    else
        addDailyRwd();
    if (isTimeOld || isSignInOld)
        showWait();
    else
        onClickTimeRwdBtn(nullptr, 0);
}

void PortActView::retData(RefObject* part)
{
    // The notification carries the number of the part that came: 1 for the exchange, 2 for the
    // sign-in. Either may be first, so nothing is shown until both pages stand.
    if (numberIn(part) == 1)
        addTimeExchange();
    if (numberIn(part) == 2)
        addDailyRwd();
    if (!isComplete())
        return;
    m_wait.remove();
    if (m_timeExchangeView->isVisible() || m_dailyRwdView->isVisible())
        return; // a new day leaves the player on his page
    if (m_openDailyFirst != 0)
        onClickDailyRwdBtn(nullptr, 0);
    else
        onClickTimeRwdBtn(nullptr, 0);
    // The wish for the sign-in page counts for one opening only.
    m_openDailyFirst = 0;
}

void PortActView::addTimeExchange()
{
    // Data can arrive again while the panel is open, for instance on a new day; the page that
    // exists is kept.
    if (m_timeExchangeView)
        return;
    m_timeExchangeView = TimeExchangeView::create();
    m_timeExchangeView->setPositionY(pageBottom);
    // Stays hidden until showPage, since the other page may still be missing. retData also takes a
    // visible page as the sign that the player has already been shown one.
    m_timeExchangeView->setVisible(false);
    m_actNode->addChild(m_timeExchangeView);
}

void PortActView::addDailyRwd()
{
    if (m_dailyRwdView)
        return;
    // Mode 0 is the embedded one, in which the view doesn't listen for touches beside it.
    m_dailyRwdView = DailyRwdView::create(0);
    m_dailyRwdView->setPositionY(byScreen(pageBottom, signInBottomOnPad));
    m_dailyRwdView->setVisible(false);
    m_dailyRwdView->setListNodeVisible(false);
    m_actNode->addChild(m_dailyRwdView);
}

// The pages

void PortActView::showPage(bool isDaily)
{
    // The button of the open page is disabled and the other enabled. Both pages must exist, so
    // callers test isComplete first.
    m_timeRwdBtn->setEnabled(isDaily);
    m_dailyRwdBtn->setEnabled(!isDaily);
    m_timeExchangeView->setVisible(!isDaily);
    m_dailyRwdView->setVisible(isDaily);
    m_dailyRwdView->setListNodeVisible(isDaily);
}

void PortActView::onClickTimeRwdBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    if (isComplete())
        showPage(false);
}

void PortActView::onClickDailyRwdBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // With any value but 1 the player gets only a text, and the page stays as it is.
    if (GlobalData::shared()->facebookGiftValue != 1)
    {
        CCCommonUtils::flyText(localText("102192"));
        return;
    }
    if (!isComplete())
        return;
    showPage(true);
    if (port()->isLastDayFirstIn())
        hint("111056");
    // Counts only presses that led to the page, not those turned away above.
    ++port()->m_dailyPresses;
}
