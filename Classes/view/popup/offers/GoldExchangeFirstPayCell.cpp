/*
 * Fills the first purchase panel from its pack and counts down to the pack's end. The same panel
 * works inside a popup or embedded in another screen, and the mode given at creation decides
 * whether it reacts to touches outside its content. Each tick and each purchase goes by the stored
 * id. Once the pack has ended, the tick closes the open popups, whatever the mode.
 */
#include "view/popup/offers/GoldExchangeFirstPayCell.h"

#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/GoldExchangeController.h"
#include "controller/LocalController.h"
#include "controller/PayController.h"
#include "controller/PopupViewController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/text/BitmapLabel.h"
#include "view/popup/offers/PackOffer.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

GoldExchangeFirstPayCell* GoldExchangeFirstPayCell::create(GoldExchangeItem* pack, int mode)
{
    return createWith<GoldExchangeFirstPayCell>(&GoldExchangeFirstPayCell::init, pack, mode);
}

bool GoldExchangeFirstPayCell::init(const GoldExchangeItem* pack, int mode)
{
    constexpr int advertisedPercent = 1600;
    if (!pack)
        return false;
    m_packId = pack->id;
    // Any mode other than 1 counts as embedded, and the panel then claims no touches.
    m_isPopup = mode == 1;
    useSheets(this, {8, 102});
    // The labels, the button and the touch node are bound during loading, so nothing below may
    // move above this line.
    loadLayout(this, "GoldExchangeFirstPayActView", {640, 852});

    m_titleLabel->setString(localText("101232"));
    m_titleLabel1->setString(localText("101233"));
    m_getLabel->setString(localText("115073", {""}));
    m_buttonLabel->setString(localText("101236"));
    m_timeLabel->setString("23:59:59"); // until the first tick
    m_doubleLabel->setString(localText("101235"));
    const std::string price = PayController::getInstance()->getDollarText(pack->dollar, pack->product_id);
    m_priceLabel3->setString(localText("101245", {price}));
    // This percentage is a fixed figure, the same for every pack; the pack's own percent is not
    // read here.
    m_percentLabel->setString(CC_CMDITOA(advertisedPercent));
    // The pack keeps its gold as text, so it is turned into a number before it is formatted.
    m_getGoldNumText->setString(CC_CMDITOA(wholeOf(pack->gold_doller)));
    addLightOver(m_costBtn);

    touchesOnStage(this, 1, Swallow::no);
    tickOnStage(this, &GoldExchangeFirstPayCell::onEnterFrame);
    tellStoreFailures(this);
    return true;
}

void GoldExchangeFirstPayCell::onEnterFrame(float /*seconds*/)
{
    const GoldExchangeItem* pack = GoldExchangeController::findPack(m_packId);
    // When the pack can't be found, the label keeps its last text and no popup is closed.
    if (!pack)
        return;
    m_timeLabel->setString(countdownOf(*pack));
    if (!hasEnded(*pack))
        return;
    m_costBtn->setEnabled(true);
    // This stays the last step, because closing the popups can take this panel away with them.
    PopupViewController::getInstance()->removeAllPopupView();
}

bool GoldExchangeFirstPayCell::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // ccTouchEnded follows only a touch claimed here, so an embedded panel never closes a popup
    // that belongs to another screen.
    return m_isPopup;
}

void GoldExchangeFirstPayCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A touch that ends outside the content closes the topmost popup; one that ends inside leaves
    // it open.
    if (!isTouchInside(m_touchNode, touch))
        PopupViewController::getInstance()->removeLastPopupView();
}

void GoldExchangeFirstPayCell::onClickCostBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    buyPack(m_packId, "GoldExchangeView");
}

bool GoldExchangeFirstPayCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_titleLabel1, m_titleLabel, m_getGoldNumText, m_timeLabel, m_percentLabel, m_getLabel,
                 m_priceLabel3, m_doubleLabel, m_buttonLabel, m_costBtn, m_touchNode);
}

ControlHandler GoldExchangeFirstPayCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickCostBtn", &GoldExchangeFirstPayCell::onClickCostBtn)
        .does("onMoreBtnClick", &GoldExchangeFirstPayCell::onMoreBtnClick);
}
