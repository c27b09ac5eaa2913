/*
 * Declares the popup as its own layout owner and edit box delegate, so that names in the layout
 * and events of the boxes both arrive at this object.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/EditBox.h"
#include "view/popup/PopupBaseView.h"

class CCLabelQJ;

/** Asks where on the map to go: a tile and a kingdom. */
class MoveToView : public PopupBaseView, public LayoutOwner, public EditBoxDelegate
{
public:
    static MoveToView* create();
    bool init() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void editBoxEditingDidBegin(EditBox* box) override;
    void editBoxReturn(EditBox* box) override;

private:
    /* Puts a new box into the middle of the holder, with this view as its delegate. */
    EditBox* addInput(const Bound<Node>& holder, const std::string& text);
    void addKingdomInput();
    void keyPressedBtnGoto(RefObject* sender, unsigned event);

    Bound<Node> m_touchNode;
    /* A label with a fixed text; what the player types is in the three boxes at the end. */
    Bound<CCLabelQJ> m_input;
    Bound<CCLabelQJ> m_xLabel;
    Bound<CCLabelQJ> m_yLabel;
    Bound<CCLabelQJ> m_kingdom1;
    Bound<Node> m_xNode;
    Bound<Node> m_yNode;
    Bound<Node> m_zNode;
    Bound<CCLabelQJ> m_hintText;
    Bound<Button> m_GotoBtn;
    CCSafeObject<EditBox> m_xInput;
    CCSafeObject<EditBox> m_yInput;
    CCSafeObject<EditBox> m_kingdomInput;
};
