#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;

/** Offers the player to open a closed part of his city. */
class GuideShowBtn : public PopupBaseView, public LayoutOwner
{
public:
    static GuideShowBtn* create();
    static bool isLandClosed();
    /** The order to open it has left, and nobody has answered yet. */
    static bool isLandOrdered();
    bool init() override;
    Node* getGuideNode(const std::string& name) override;

    bool paysAtOnce() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    void onClickCostBtn(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_contentText;
    Bound<Button> m_costBtn;
};
