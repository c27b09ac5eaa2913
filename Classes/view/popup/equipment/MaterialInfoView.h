/*
 * Declares a window for one material whose id is kept from setData until the button hands it on to
 * the window for combining.
 */
#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

class Button;
class CCLabelQJ;

/** Describes a material, and leads to where four of it become a better one. */
class MaterialInfoView : public PopupBaseView, public LayoutOwner, public TapBegunBeside
{
public:
    static MaterialInfoView* create(int itemId);
    /* Writes into bound labels, so the layout has to be loaded first, as init does. */
    void setData(int itemId);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(int itemId);
    void onClickMateBtn(RefObject* sender, unsigned event);

    /* Stays -1 until setData. */
    int m_mateId = -1;
    Bound<Button> m_mateBtn;
    Bound<Node> m_touchNode, m_picNode;
    Bound<CCLabelQJ> m_nameLabel, m_name1Label, m_numLabel, m_info1Label, m_info2Label, m_msg1Label,
        m_msg2Label;
};
