/*
 * Shows a dragon information panel that closes when the player taps outside it. init loads the
 * layout, which binds the members by name, and then moves the main node and registers for touches.
 * Both touch handlers test the same touch node, and closing goes through the popup controller.
 */
#include "view/dragonView/DragonInfoView.h"

#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/PopupViewController.h"
#include "engine/base/Log.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

DragonInfoView* DragonInfoView::create()
{
    return createWith<DragonInfoView>(static_cast<bool (DragonInfoView::*)()>(&DragonInfoView::init));
}

bool DragonInfoView::init()
{
    ArcPopupBaseView::init(0);
    useSheets(this, {203, 502});
    loadLayout(this, "DragonInfoView", Director::shared()->getWinSize());
    // The height is cut to a whole number and halved as one, so the node moves by whole points:
    // 101.6 becomes 101 and then 50.
    const int extraHeight = static_cast<int>(getExtendHeight());
    m_mainNode->moveBy(0, static_cast<float>(extraHeight / 2));
    m_nameTxt->setString("m_nameTxt");
    m_outputTxt->setString("m_outputTxt");
    m_detailTxt->setString("m_detailTxt");
    m_haveTxt->setString("m_haveTxt");
    m_countTxt->setString("m_countTxt");
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

// Runs while loadLayout reads the layout, so init may use these members only after that call.
bool DragonInfoView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoList, m_buildBG, m_OKBtn, m_mainNode, m_touchNode, m_nameTxt, m_iconNode, m_iconSpr,
                 m_starNode, m_starSpr, m_attributeNode, m_attributeSpr, m_outputNode, m_outputTxt,
                 m_outputSpr, m_detailTxt, m_countTxt, m_haveTxt);
}

ControlHandler DragonInfoView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name).does("onOKClick", &DragonInfoView::onOKClick);
}

void DragonInfoView::onEnter()
{
    // The base enters first, so that hiding the return button comes last.
    ArcPopupBaseView::onEnter();
    UIComponent::getInstance()->hideReturnBtn();
}

void DragonInfoView::onOKClick(RefObject* /*sender*/, unsigned /*event*/)
{
    LOG_INFO(" OOOOOOOOOO ok");
}

// Neither argument is used, which lets ccTouchEnded call it with null and 0.
void DragonInfoView::onCloseclick(RefObject* /*sender*/, unsigned /*event*/)
{
    PopupViewController::getInstance()->goBackPopupView();
}

// Claims just the touches that begin outside the node; one that begins inside is declined, so its
// end isn't reported here.
bool DragonInfoView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return !isTouchInside(m_touchNode, touch);
}

void DragonInfoView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The finger must be lifted outside as well, so sliding into the panel keeps it open.
    if (!isTouchInside(m_touchNode, touch))
        onCloseclick(nullptr, 0);
}
