/*
 * Shows one item with its description and count, and lets the player use it, or buy one and use it
 * when none is held. Both buttons end in onUseTool, directly or as the callback of the purchase.
 * That method first lets handOver start the special items, which open a popup of their own or move
 * the city, and sends a plain use for the rest. Afterwards the view closes itself, unless it has
 * already been removed.
 */
#include "view/popup/items/UseBackpackItemView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "model/ItemId.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/settings/ChangeNickNameView.h"
#include "view/popup/settings/ChangePicView.h"

UseBackpackItemView* UseBackpackItemView::create(int itemId)
{
    return createWith<UseBackpackItemView>(&UseBackpackItemView::init, itemId);
}

bool UseBackpackItemView::init(int itemId)
{
    PopupBaseView::init();
    m_itemId = itemId;
    setCleanFunction([] { CCLoadSprite::releaseDynamicResourceByType(CCLoadSpriteType::goods); });
    loadLayout(this, "UseBackpackItemView", Director::shared()->getWinSize());

    ToolInfo& tool = toolOf(itemId);
    m_titleText->setString(tool.getName());
    m_desc->setString(localText(tool.des));
    m_btnMsgLabel->setString(localText("104906"));
    m_numTxt->setString(CC_ITOA(tool.getCNT()));
    m_inBtnGoldNum->setString(CC_ITOA(static_cast<double>(tool.price)));
    CCCommonUtils::setButtonTitle(m_useBtn, localText("102137"));
    // An item whose use is 0 can still be looked at, but its button stays disabled.
    m_useBtn->setEnabled(tool.use != 0);
    // The count decides between the two ways: above 0 the use button shows, otherwise the gold
    // node with the price.
    m_useBtn->setVisible(tool.getCNT() > 0);
    m_goldNode->setVisible(tool.getCNT() <= 0);
    m_iconNode->removeAllChildren();
    CCCommonUtils::createGoodsIcon(itemId, m_iconNode, {92, 92});
    closeBeside(this, m_bg, 0);
    return true;
}

// Bindings

bool UseBackpackItemView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_useBtn, m_useAnBuyBtn, m_titleText, m_desc, m_numTxt, m_btnMsgLabel, m_inBtnGoldNum,
                 m_goldNode, m_itemNode, m_iconNode, m_bg);
}

ControlHandler UseBackpackItemView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onUseClick", &UseBackpackItemView::onUseClick)
        .does("onUseAndBuyClick", &UseBackpackItemView::onUseAndBuyClick);
}

// Handlers

void UseBackpackItemView::onUseClick(RefObject* /*sender*/, unsigned /*event*/)
{
    onUseTool();
}

void UseBackpackItemView::onUseAndBuyClick(RefObject* /*sender*/, unsigned /*event*/)
{
    auto* tools = ToolController::getInstance();
    // Asked before the purchase, so that no gold is spent on an item that cannot be used now.
    // Nothing is used until the purchase calls onUseTool.
    if (tools->canUseNow(m_itemId))
        tools->buyTool(m_itemId, 1, VoidCallback::create(this, &UseBackpackItemView::onUseTool), 0, false,
                       false, "UseBackpackItemView");
}

void UseBackpackItemView::onUseTool()
{
    // Holds the view to the end of the method: handOver may remove all popups, and getParent is
    // still called on this one afterwards.
    const CCSafeObject<UseBackpackItemView> alive = this;
    if (!handOver(m_itemId, false))
        ToolController::getInstance()->useTool(m_itemId, 1, true, false, false);
    if (getParent()) // a move of the city has closed it, or the player while the purchase was under way
        closeSelf();
}

bool UseBackpackItemView::handOver(int itemId, bool useAnimation)
{
    auto* popups = PopupViewController::getInstance();
    ToolInfo& tool = toolOf(itemId);
    // The portrait popup opens whatever the count is; the name scroll and the random move below
    // need at least one in stock.
    if (itemId == ItemId::portraitBrush)
    {
        popups->addPopupView(ChangePicView::create(), useAnimation);
    }
    else if (itemId == ItemId::nameScroll && tool.getCNT() > 0)
    {
        popups->addPopupView(ChangeNickNameView::create(), useAnimation);
    }
    else if (itemId == ItemId::randomMove && tool.getCNT() > 0)
    {
        ValueDict* move = ValueDict::create();
        move->set("point", 0);
        move->set("goodsId", tool.uuid);
        WorldMapView::afterCityMove(move);
        popups->removeAllPopupView();
    }
    // Goes by the id alone. A name scroll with a count of 0 opens nothing, yet gives true, so
    // onUseTool does not send a plain use for it.
    return itemId == ItemId::portraitBrush || itemId == ItemId::nameScroll || itemId == ItemId::randomMove;
}
