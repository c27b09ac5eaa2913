/*
 * A popup with a text and two buttons: one leads to a gold exchange offer, the other just closes
 * the popup. Loading the layout fills the bound members through onAssignCCBMemberVariable, so init
 * sets the texts only afterwards.
 */
#include "scene/cropscene/BuyBuffCCB.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/GoldExchangeController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "view/shapes/Sheets.h"

BuyBuffCCB* BuyBuffCCB::create()
{
    return createWith<BuyBuffCCB>(&BuyBuffCCB::init);
}

bool BuyBuffCCB::init()
{
    PopupBaseView::init();
    setModelLayerOpacity(0);
    loadSheets({2000, 100}); // both stay
    loadLayout(this, "BuyBuffview");
    CCCommonUtils::setButtonTitle(m_okBtn, localText("10005011"));
    CCCommonUtils::setButtonTitle(m_closeBtn, localText("10005010"));
    m_decText->setString(localText("10005009"));
    return true;
}

bool BuyBuffCCB::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_decText, m_okBtn, m_closeBtn);
}

ControlHandler BuyBuffCCB::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onOkBtn", &BuyBuffCCB::onOkBtn)
        .does("onCloseBtn", &BuyBuffCCB::onCloseBtn);
}

void BuyBuffCCB::onOkBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // Clearing comes first, so that whatever the next call opens is not removed with the rest.
    // This popup is among those removed, so nothing after this line may use its members.
    PopupViewController::getInstance()->removeAllPopupView();
    GoldExchangeController::getInstance()->openrapid_growthGoldExchange();
}

void BuyBuffCCB::onCloseBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}
