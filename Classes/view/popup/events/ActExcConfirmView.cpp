/*
 * Shows one offer of an exchange event and starts the trade when the player confirms. init keeps a
 * copy of the offer and displays it; from then on three notices lead to closeWithOffer, which
 * looks the offer up again by event and level and compares it with the copy. So the player can't
 * confirm an offer other than the one displayed once a notice has told of the change. A tap beside
 * the panel closes the window without a trade.
 */
#include "view/popup/events/ActExcConfirmView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/LogInData.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "view/popup/events/ActivityExcNewCell.h"
#include "view/popup/events/ActivityExcNewView.h"
#include "view/shapes/OnStage.h"

ActExcConfirmView* ActExcConfirmView::create(const std::string& eventId, int level)
{
    return createWith<ActExcConfirmView>(&ActExcConfirmView::init, eventId, level);
}

bool ActExcConfirmView::init(const std::string& eventId, int level)
{
    PopupBaseView::init();
    m_eventId = eventId;
    m_level = level;
    setIsHDPanel(true);
    setContentSize(Director::shared()->getWinSize());
    CCBLoadFile("Act6ExcConfirmView", this, this);
    // The copy is what closeWithOffer compares with, so it must stay as it was displayed.
    m_offer = offerOf(eventId, level);
    describeOffer(m_offer, m_nameLabel, m_desLabel, m_numLabel);
    // An offer without an item leaves the icon's place empty.
    if (const std::string item = offeredItem(m_offer); !item.empty())
        ActivityController::getInstance()->createGoodsIcon(m_iconNode, item, 100);
    m_confLabel->setString(localText("137494"));
    CCCommonUtils::setButtonTitle(m_confBtn, localText("133076"));
    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, ActivityController::exchanged, &ActExcConfirmView::closeWithOffer);
    observeOnStage(this, ActivityController::exchangeRefreshed, &ActExcConfirmView::closeWithOffer);
    observeOnStage(this, LogInData::renewed, &ActExcConfirmView::closeWithOffer);
    return true;
}

bool ActExcConfirmView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_touchNode, m_nameLabel, m_desLabel, m_confLabel, m_confBtn, m_iconNode, m_numLabel);
}

ControlHandler ActExcConfirmView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickConfBtn", &ActExcConfirmView::onClickConfBtn);
}

/** A trade that was under way has brought the next one. */
void ActExcConfirmView::closeWithOffer(RefObject* /*unused*/)
{
    const ActExc2Info& offer = offerOf(m_eventId, m_level);
    // Cost, item and multiple make up the identity of an offer. A notice that changes none of
    // them, such as one after a new login, leaves the window open.
    if (offer.costIds != m_offer.costIds || offeredItem(offer) != offeredItem(m_offer) ||
        offer.multiple != m_offer.multiple)
        closeSelf();
}

void ActExcConfirmView::onClickConfBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // The notice goes out before the request, so its receivers know of the trade before an answer
    // can come.
    post(ActivityExcNewView::startExchange, m_level);
    ActivityController::getInstance()->startAct6Exchange(m_eventId, m_level);
    closeSelf();
}

bool ActExcConfirmView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

void ActExcConfirmView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float tapDistance = 10;
    // Closes only on a tap: a finger that has moved 10 or more was dragging, and one inside
    // m_touchNode was on the panel.
    if (movedDistance(touch) < tapDistance && !isTouchInside(m_touchNode, touch))
        closeSelf();
}
