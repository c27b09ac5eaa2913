/*
 * A second title bar for the head-up display, loaded from a layout of its own. UIComponent creates
 * it with a display mode, passes on later modes and sets itself as the delegate. Button presses go
 * back to that delegate, so the bar holds no behaviour beyond choosing which of its nodes are
 * visible.
 */
#include "view/popup/hud/UIComponentOldTitle.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "view/popup/hud/UIComponent.h"

namespace
{
// Display modes with the player's resources in the place of the title's ground
constexpr OldTitleType sacrifice = 6;
// UIComponent passes its mode on unchanged, so both numbers have to equal the modes of the same
// names in HudModes.
constexpr OldTitleType merchant = 7;
} // namespace

UIComponentOldTitle::UIComponentOldTitle() = default;
UIComponentOldTitle::~UIComponentOldTitle() = default;

UIComponentOldTitle* UIComponentOldTitle::create(OldTitleType type)
{
    // The cast names the init() that takes a type, as a bare name could mean another overload.
    return createWith<UIComponentOldTitle>(
        static_cast<bool (UIComponentOldTitle::*)(OldTitleType)>(&UIComponentOldTitle::init), type);
}

bool UIComponentOldTitle::init(OldTitleType type)
{
    Layer::init();
    // Must come before the update, which works on the members that this load fills.
    CCBLoadFile("gameUI_HD_title", this, this);
    updateShowUIComponentByType(type);
    return true;
}

// For type 7, the resources appear while the name and the ground are hidden; type 6 differs only
// in keeping the name.
void UIComponentOldTitle::updateShowUIComponentByType(OldTitleType type)
{
    const bool showsResources = type == sacrifice || type == merchant;
    // The number is the count of nodes after it and has to change with the list.
    CCCommonUtils::setNodeShow(true, 3, m_uiTitle, m_popupReturnBtn, m_inUiTitle);
    CCCommonUtils::setNodeShow(type != merchant, 1, m_popupTitleName);
    CCCommonUtils::setNodeShow(showsResources, 1, m_UserNode);
    CCCommonUtils::setNodeShow(!showsResources, 3, m_popupTitleBg2, m_powerAndBgNode, m_otherPartNode);
    CCCommonUtils::setNodeShow(false, 1, m_goldNode);
}

// Bindings

bool UIComponentOldTitle::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_uiTitle, m_inUiTitle, m_popupReturnBtn, m_popupTitleName, m_popupTitleBg2, m_UserNode,
                 m_powerAndBgNode, m_otherPartNode, m_goldNode, m_mailBtnsNode, m_wrireMailBtn,
                 m_delMailOpBtn, m_cancelDelMailBtn, m_delAllMailBtn);
}

/** The buttons do what the head-up display's own of these names do. */
ControlHandler UIComponentOldTitle::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    using Bar = UIComponentOldTitle;
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onPopupReturnClick", &Bar::handOn<&UIComponent::onPopupReturnClick>)
        .does("onCloseBtnClick", &Bar::handOn<&UIComponent::onCloseBtnClick>)
        .does("onEquipCrtBtnClick", &Bar::handOn<&UIComponent::onEquipCrtBtnClick>)
        .does("onEquipBagBtnClick", &Bar::handOn<&UIComponent::onEquipBagBtnClick>)
        .does("onWriteMailBtnClick", &Bar::handOn<&UIComponent::onWriteMailBtnClick>)
        .does("onCancelDelMailClick", &Bar::handOn<&UIComponent::onCancelDelMailClick>)
        .does("onDelAllMailClick", &Bar::handOn<&UIComponent::onDelAllMailClick>)
        .does("onDelMailOPClick", &Bar::handOn<&UIComponent::onDelMailOPClick>)
        .does("onGoldBuyBtnClick", &Bar::handOn<&UIComponent::onGoldBuyBtnClick>)
        .does("onGoldBtnClick", &Bar::handOn<&UIComponent::onGoldBuyBtnClick>);
}

// The target method is a template argument, so one body serves all the buttons and still has the
// signature that a control handler needs.
template <void (UIComponent::*press)(RefObject* sender, unsigned event)>
void UIComponentOldTitle::handOn(RefObject* sender, unsigned event)
{
    // Without a delegate the press is ignored.
    if (m_delegate)
        (m_delegate->*press)(sender, event);
}
