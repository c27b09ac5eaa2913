/*
 * Asks the player to confirm a move and settles how it is paid. init fixes the price once, 0 if he
 * owns the item, and shows the matching one of two nodes. onOKClick checks the gold, passes the
 * price to FunBuildController and marks the move as ordered. When the view is removed,
 * onRemoveAnimationPlayBack reads that mark to decide whether the last chosen place is taken back.
 */
#include "view/popup/city/MoveBuildView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "model/ToolInfo.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

MoveBuildView* MoveBuildView::create()
{
    return createWith<MoveBuildView>(&MoveBuildView::init);
}

bool MoveBuildView::init()
{
    PopupBaseView::init();
    // The goods sheets are asked for before the icon below is created from them.
    releaseSheetsWith(this, {}, {CCLoadSpriteType::goods});
    loadLayout(this, "MoveBuildView", Director::shared()->getWinSize());
    m_btnMsgLabel->setString(localText("104082"));
    m_toolMsgLabel->setString(localText("104082"));
    Sprite* icon = CCLoadSprite::createSprite(CCCommonUtils::getIcon(std::to_string(ItemId::buildingMove)),
                                              true, CCLoadSpriteType::goods);
    m_iconNode->addChild(CCCommonUtils::setSpriteMaxSize(icon, 60, false));

    ToolInfo& item = toolOf(ItemId::buildingMove);
    const bool hasItem = item.getCNT() > 0;
    m_inBtnGoldNum->setString(CC_ITOA(static_cast<double>(item.price)));
    // With an item in stock the cost is 0, even though the label above still gets the price; its
    // node is then hidden. Without one, a price of 200 becomes a cost of 200.
    m_goldCost = hasItem ? 0 : static_cast<int>(item.price);
    m_goldNode->setVisible(!hasItem);
    m_toolNode->setVisible(hasItem);
    // Only a warning: with 150 gold and a cost of 200 the number turns red, but the button still
    // works and onOKClick decides.
    if (m_goldCost > player().gold)
        m_inBtnGoldNum->setColor({255, 0, 0});
    m_infoLabel->setString(localText("102369"));
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool MoveBuildView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoLabel, m_okBtn, m_touchNode, m_goldNode, m_btnMsgLabel, m_inBtnGoldNum, m_toolNode,
                 m_toolMsgLabel, m_iconNode);
}

ControlHandler MoveBuildView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name).does("onOKClick", &MoveBuildView::onOKClick);
}

void MoveBuildView::onOKClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The gold is checked at the click, as it may have changed since init coloured the number.
    if (!hasGold(m_goldCost))
    {
        UIComponent::getInstance()->onCancelMoveBuild();
        return;
    }
    // Without two chosen places, as after the lines above, nothing is sent.
    FunBuildController::getInstance()->StartMoveBuild(m_goldCost);
    // Has to be set before closeSelf, because the removal that follows takes the chosen place back
    // while this is false.
    m_isOrdered = true;
    closeSelf();
}

void MoveBuildView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A tap beside the panel closes the view without an order, so it counts as a refusal.
    if (!isTouchInside(m_touchNode, touch))
        closeSelf();
}

/** Unless the move is ordered, the player chooses another place, also after he had left the game. */
void MoveBuildView::onRemoveAnimationPlayBack(bool cleanup)
{
    if (!m_isOrdered)
        FunBuildController::getInstance()->CancelLastSetPos();
    PopupBaseView::onRemoveAnimationPlayBack(cleanup);
}
