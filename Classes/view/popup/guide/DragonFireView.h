/*
 * Declares a popup with a button, a text and four nodes for fireworks, which are bound by name
 * while init() loads the layout, so none of them can be used before that.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;

/** The dragon's fireworks and their price. */
class DragonFireView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static DragonFireView* create();
    bool init() override;
    Node* getGuideNode(const std::string& name) override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    void onClickCostBtn(RefObject* sender, unsigned event);

    Bound<Button> m_costBtn;
    Bound<CCLabelQJ> m_contentText;
    /* The number in the name ties each node to the effect of the same number in onClickCostBtn(). */
    Bound<Node> m_yanhua1;
    Bound<Node> m_yanhua2;
    Bound<Node> m_yanhua3;
    Bound<Node> m_yanhua4;
};
