/*
 * Fills a pack's banner, counts down its time and handles its taps. init() loads the layout,
 * writes the texts once and then starts touches and ticks; each tick renews only the countdown and
 * closes the popups when the pack has ended. The banner remembers the pack by id and asks
 * GoldExchangeController for it each time, so a pack that has left the store is met with no
 * action. Buying goes through buyPack(), giving the pack away through LuaController.
 */
#include "view/popup/offers/PackBanner.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/GoldExchangeController.h"
#include "controller/LocalController.h"
#include "controller/LuaController.h"
#include "controller/PayController.h"
#include "controller/PopupViewController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/text/BitmapLabel.h"
#include "view/popup/offers/GoldExchangeAdvertisingView.h"
#include "view/popup/offers/GoldExchangeMoreListView.h"
#include "view/popup/offers/PackOffer.h"
#include "view/shapes/OnStage.h"

PackBanner::PackBanner() = default;
PackBanner::~PackBanner() = default;

// Returns false for a null pack before anything is loaded. The texts are written after
// loadLayout(), which binds the labels, and the touches are not swallowed, so a list beneath can
// still scroll.
bool PackBanner::init(const GoldExchangeItem* pack, const std::string& layout, const Size& size)
{
    if (!pack)
        return false;
    m_packId = pack->id;
    loadLayout(this, layout, size);
    refreshData(*pack);
    touchesOnStage(this, 1, Swallow::no);
    tickOnStage(this, &PackBanner::onEnterFrame);
    return true;
}

// Members that some layouts lack are tested before use; the others have to be in every layout.
void PackBanner::refreshData(const GoldExchangeItem& pack)
{
    const bool hasMore = !pack.item.empty();
    m_getGoldNumText->setString(CC_CMDITOA(wholeOf(pack.gold_doller)));
    if (m_percentLabel)
        m_percentLabel->setString(pack.percent + "%");
    if (m_desLabel)
        m_desLabel->setString(localText("101237"));
    m_moreLabel->setString(hasMore ? localText("102162") : "");
    if (m_showMoreNode)
        m_showMoreNode->setVisible(hasMore);
    m_getLabel->setString(localText("115073", {""}));
    m_newPriceLabel->setString(PayController::getInstance()->getDollarText(pack.dollar, pack.product_id));
    if (m_btnGivePackage)
    {
        CCCommonUtils::setButtonTitle(m_btnGivePackage, localText("104366"));
        m_btnGivePackage->setVisible(pack.canSendMail);
    }
    showTime(pack);
}

Rect PackBanner::getCostBtnRect()
{
    if (!m_costBtn)
        return {};
    // The button may sit deep inside the layout, so its position is taken from its parent's space
    // to the world and from there into the banner's. Without a button the rectangle is empty.
    const Point place = m_costBtn->getParent()->convertToWorldSpace(m_costBtn->getPosition());
    return {convertToNodeSpace(place), m_costBtn->getContentSize()};
}

void PackBanner::showTime(const GoldExchangeItem& pack)
{
    m_timeLabel->setString(countdownOf(pack));
}

void PackBanner::onEnterFrame(float /*seconds*/)
{
    // When the pack is gone the label keeps its last text and no popup is closed.
    const GoldExchangeItem* pack = GoldExchangeController::findPack(m_packId);
    if (!pack)
        return;
    showTime(*pack);
    // This comes last because closing the popups can take this banner down too. A pack whose end
    // is 0 never gets here.
    if (hasEnded(*pack))
        PopupViewController::getInstance()->removeAllPopupView();
}

// Bindings

bool PackBanner::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_getGoldNumText, m_percentLabel, m_timeLabel, m_desLabel, m_moreLabel, m_getLabel,
                 m_newPriceLabel, m_touchMoreNode1, m_touchMoreNode2, m_showMoreNode, m_costBtn,
                 m_showMoneyNode, m_btnGivePackage);
}

ControlHandler PackBanner::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickCostBtn", &PackBanner::onClickCostBtn)
        .does("onClickGivePackageBtn", &PackBanner::onClickGivePackageBtn);
}

// Handlers

bool PackBanner::isOnMore(Touch* touch) const
{
    return isTouchInside(m_touchMoreNode1, touch) || isTouchInside(m_touchMoreNode2, touch);
}

bool PackBanner::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Only a touch that begins on one of the "more" areas is followed to its end.
    return isOnMore(touch);
}

void PackBanner::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    const GoldExchangeItem* pack = GoldExchangeController::findPack(m_packId);
    // The finger must also lift on such an area without having dragged, and the pack must have
    // further items to list.
    if (!isTap(touch, 10) || !isOnMore(touch) || !pack || pack->item.empty())
        return;
    // The list takes the pack's id as a number, while the banner keeps it as text.
    openPopup(GoldExchangeMoreListView::create(wholeOf(m_packId)));
    post(GoldExchangeAdvertisingView::stopScrolling);
}

void PackBanner::onClickCostBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    buyPack(m_packId, "GoldExchangeView");
}

void PackBanner::onClickGivePackageBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    constexpr int backToStore = 2;
    LuaController::getInstance()->toSelectUser(m_packId, true, backToStore);
}
