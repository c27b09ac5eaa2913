/*
 * Offers one of two choices in a shared layout, told apart by m_kind: a new trial, free or for
 * gold on the left and for a ticket on the right, or one more attack for gold on the left and
 * giving up on the right. init fills the labels and keeps the shown price in m_price. A click on
 * the left button compares that price with priceNow before anything is sent. Commands leave
 * through send, after the popup has closed itself.
 */
#include "view/popup/DailyActive/TrainingConfirmView.h"

#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/TrialCommands.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "model/ItemId.h"
#include "model/ToolInfo.h"
#include "view/popup/DailyActive/Training1View.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

namespace
{
constexpr int ticketSize = 35;

ActivityController* events()
{
    return ActivityController::getInstance();
}

// Counted anew at each call, so that the click sees the present number and not the one from when
// the popup opened.
int tickets()
{
    return toolOf(ItemId::trialTicket).getCNT();
}

// The request is made for the controller and not for the popup, because the callers have closed
// the popup by then.
void send(CommandBase* command)
{
    request(events(), command).waitOnScreen().send();
}
} // namespace

TrainingConfirmView* TrainingConfirmView::create(int kind)
{
    return createWith<TrainingConfirmView>(&TrainingConfirmView::init, kind);
}

bool TrainingConfirmView::init(int kind)
{
    PopupBaseView::init();
    m_kind = kind;
    // Refused before the layout is loaded; with two attacks left, for example, moreAttacks ends
    // here.
    if (kind != newTrial && events()->m_freeAtk > 0)
        return false;
    setIsHDPanel(true);
    setContentSize(Director::shared()->getWinSize());
    CCBLoadFile("TrainingConfirmView", this, this);
    if (kind == newTrial)
        offerNewTrial();
    else
        offerMoreAttacks();
    // Touches are not swallowed, so that others who listen, such as the buttons, can still get
    // them.
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

// m_freeTrial must be set right before priceNow reads it: with yesterday's stamp and a count of 0,
// the button would otherwise ask for gold.
void TrainingConfirmView::offerNewTrial()
{
    // Each day begins with a free one, which the server tells only with the next start.
    if (!events()->checkIsToday(events()->m_trialStamp))
        events()->m_freeTrial = 1;
    const bool isFree = events()->m_freeTrial > 0;
    m_price = priceNow();
    m_leftLabel->setString(localText(isFree ? "137530" : "137531"));
    m_leftIcon->setVisible(!isFree);
    m_leftNumLabel->setString(isFree ? "" : CC_ITOA(m_price));
    // Makes room for the icon and the price, which a free trial does not show.
    if (!isFree)
        m_leftLabel->moveBy(0, 10);
    events()->createGoodsIcon(m_iconNode, std::to_string(ItemId::trialTicket), ticketSize);
    m_numLabel->setString("1");
    m_rightLabel->setString(localText("137531"));
    // The button stays visible without a ticket but cannot be pressed; onClickRightBtn still
    // counts the tickets again.
    if (tickets() <= 0)
        m_rightBtn->setEnabled(false);
    m_infoLabel->setString(localText("137529"));
}

// The right button costs nothing here, so its icon and number are emptied, while the left one
// always shows a price.
void TrainingConfirmView::offerMoreAttacks()
{
    m_rightLabel->moveBy(0, -10);
    m_iconNode->removeAllChildren();
    m_numLabel->setString("");
    m_rightLabel->setString(localText("137536"));
    m_leftLabel->setString(localText("101274"));
    m_leftLabel->moveBy(0, 10);
    m_leftIcon->setVisible(true);
    m_price = priceNow();
    m_leftNumLabel->setString(CC_ITOA(m_price));
    m_infoLabel->setString(events()->getKilledMonsterCnt() == 0
                               ? localText("137546")
                               : localText("137534", {std::to_string(events()->m_trialBuyAtkNum)}));
}

bool TrainingConfirmView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoLabel, m_leftLabel, m_rightLabel, m_numLabel, m_iconNode, m_leftIcon, m_leftNumLabel,
                 m_leftBtn, m_rightBtn, m_touchNode);
}

ControlHandler TrainingConfirmView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickLeftBtn", &TrainingConfirmView::onClickLeftBtn)
        .does("onClickRightBtn", &TrainingConfirmView::onClickRightBtn);
}

bool TrainingConfirmView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

// A tap outside m_touchNode closes only the offer of a new trial; the other kind has to be
// answered with a button. A finger that moved 10 or more counts as a drag and closes nothing.
void TrainingConfirmView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float dragDistance = 10;
    if (m_kind == newTrial && movedDistance(touch) < dragDistance && !isTouchInside(m_touchNode, touch))
        closeSelf();
}

/** In gold, of what the left button offers. */
int TrainingConfirmView::priceNow() const
{
    if (m_kind != newTrial)
        return events()->getMoredAtkGold();
    return events()->m_freeTrial > 0 ? 0 : events()->getNewTrialGold();
}

void TrainingConfirmView::onClickLeftBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // A popup that showed a free trial holds 0; if the free one is gone by now and the price is
    // 100, 100 > 0 opens the question again. A price that fell goes through.
    if (priceNow() > m_price) // renewed data have raised it: the player is asked anew
    {
        // Copied first, since m_kind should not be read once the popup has closed itself.
        const int kind = m_kind;
        closeSelf();
        openPopup(create(kind));
        return;
    }
    if (m_kind != newTrial)
    {
        // Checked before closing, so that the popup stays open when the gold does not suffice.
        if (!hasGold(events()->getMoredAtkGold()))
            return;
        closeSelf();
        send(new TrialBuyCmd);
        return;
    }
    // A new trial closes the popup in any case; without a free one and without enough gold, no
    // start command is sent.
    closeSelf();
    if (events()->m_freeTrial > 0)
        send(new TrialStartCmd(TrialStartCmd::forFree));
    else if (hasGold(events()->getNewTrialGold()))
        send(new TrialStartCmd(TrialStartCmd::forGold));
}

void TrainingConfirmView::onClickRightBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    const int kind = m_kind;
    closeSelf();
    if (kind == newTrial)
    {
        if (tickets() > 0)
            send(new TrialStartCmd(TrialStartCmd::forTicket));
        return;
    }
    // The mark is written and flushed before Training1View is created below, so it is already
    // stored when the new panel is built.
    if (events()->getMyTrialState() == ActivityController::trialOutOfAttacks)
    {
        UserDefaults::shared()->setBool(ActivityController::trialGivenUpKey, true);
        UserDefaults::shared()->flush();
    }
    PopupViewController::getInstance()->removeAllPopupView();
    openPanel(Training1View::create());
}
