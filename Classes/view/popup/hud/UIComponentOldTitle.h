#pragma once

#include "Ext/Bindings.h"
#include "engine/node/Layer.h"

class Button;
class CCLabelQJ;
class Sprite;
class UIComponent;

/** A display mode of the head-up display, as `UIComponent::showPopupView` takes it. */
using OldTitleType = int;

/**
 * The title bar that pads show above panels while these are laid out for telephones. It belongs to the
 * head-up display, which gets its buttons' presses and shows and hides what it needs of it.
 */
class UIComponentOldTitle : public Layer, public LayoutOwner
{
public:
    static UIComponentOldTitle* create(OldTitleType type);
    UIComponentOldTitle();
    ~UIComponentOldTitle() override;
    using Layer::init;
    virtual bool init(OldTitleType type);

    /** Not kept alive. */
    void setDelegate(UIComponent* hud) { m_delegate = hud; }
    void updateShowUIComponentByType(OldTitleType type);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

    Bound<CCLabelQJ> m_popupTitleName;
    // The mail box's own buttons
    Bound<Node> m_mailBtnsNode;
    Bound<Button> m_wrireMailBtn;
    Bound<Button> m_delMailOpBtn;
    Bound<Button> m_cancelDelMailBtn;
    Bound<Button> m_delAllMailBtn;

private:
    template <void (UIComponent::*press)(RefObject* sender, unsigned event)>
    void handOn(RefObject* sender, unsigned event);

    Bound<Node> m_uiTitle;
    Bound<Node> m_inUiTitle;
    Bound<Button> m_popupReturnBtn;
    Bound<Sprite> m_popupTitleBg2;
    Bound<Node> m_UserNode;
    Bound<Node> m_powerAndBgNode;
    Bound<Node> m_otherPartNode;
    Bound<Node> m_goldNode;
    UIComponent* m_delegate = nullptr;
};
