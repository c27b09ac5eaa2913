#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

class Button;
class CCLabelQJ;
class ValueDict;

/** The room for reinforcements in a member's city. It leads to the choice of troops, for at most that many.
 */
class YuanJunTipView : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    static YuanJunTipView* create(int tileIndex);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(int tileIndex);
    void getData(ValueDict* params);
    void onSendClick(RefObject* sender, unsigned event);
    void onCancelClick(RefObject* sender, unsigned event);

    int m_point = 0;
    int m_forces = 0; // the reinforcements that are there
    int m_max = 0;
    Bound<CCLabelQJ> m_titleText;
    Bound<Button> m_cancelBtn;
    Bound<Button> m_sendBtn;
    Bound<CCLabelQJ> m_numTxt;
    Bound<CCLabelQJ> m_tipTxt1;
    Bound<CCLabelQJ> m_tipTxt2;
    Bound<Node> m_bg;
    Bound<Node> m_numNode;
};
