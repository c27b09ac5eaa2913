#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

class Button;
class CCLabelQJ;
class CCLabelQJTTF;
class OfficeInfo;
class ValueDict;

/** An office, what it brings, and its holder. The king may dismiss him, or fill a vacant one. */
class KingdomRemoveAppointView : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    /** With `manage` it has the king's actions. */
    static KingdomRemoveAppointView* create(OfficeInfo* office, bool manage);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(OfficeInfo* office, bool manage);
    void showOffice();
    void showActions(bool manage);
    void freshTime(float seconds);

    void btnClick1(RefObject* sender, unsigned event);
    void btnClick2(RefObject* sender, unsigned event);
    void btnClick3(RefObject* sender, unsigned event);
    void removeAppointedFun();
    void removeSuccess(RefObject* result);
    void onGoWorldClick(RefObject* sender, unsigned event);

    CCSafeObject<OfficeInfo> m_office; // replies outlive the panel that it comes from
    Bound<Node> m_clickArea;
    Bound<Node> m_iconNode;
    Bound<CCLabelQJ> m_titleTxt;
    Bound<CCLabelQJTTF> m_nameTxt;
    Bound<CCLabelQJ> m_txt[3];
    Bound<CCLabelQJ> m_txt1Value;
    Bound<CCLabelQJ> m_txt2Value;
    Bound<CCLabelQJ> m_txt3Value;
    Bound<Node> m_tipNode[3];
    Bound<Button> m_goBtn;
    Bound<CCLabelQJ> m_introTxt;
    Bound<Node> m_btnNode;
    Bound<Node> m_btnNodes[3]; // the profile, a letter, the dismissal
    Bound<CCLabelQJ> m_btnTxt[3];
};
