#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

#include <optional>

class Button;
class CCLabelQJ;
class CCLabelQJTTF;
class EditBox;
class OfficeInfo;
class ValueDict;

/** The king renames his kingdom. What he types is tried at once. */
class KingdomNameChangeView : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    /** The king's office knows the kingdom's name, and learns the new one. */
    static KingdomNameChangeView* create(OfficeInfo* king);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(OfficeInfo* king);
    void addNameBox();
    void checkName(float seconds);
    void checkNameCallBack(ValueDict* reply);
    void showVerdict(bool isUsable);

    void onChangeNameClick(RefObject* sender, unsigned event);
    void confirmFun1();
    void confirmFun2();
    void modifyNameSuccess(RefObject* result);

    CCSafeObject<OfficeInfo> m_king; // replies outlive the panel that it comes from
    CCSafeObject<EditBox> m_nameBox;
    std::string m_checkedName;     // the last one that the server was asked about
    std::optional<bool> m_verdict; // its answer
    Bound<Node> m_clickArea;
    Bound<Node> m_inputNode;
    Bound<Node> m_nameOkNode;
    Bound<Button> m_nameBtn;
    Bound<CCLabelQJTTF> m_kingTxt;
    Bound<CCLabelQJ> m_tip1;
    Bound<CCLabelQJ> m_tip2;
};
