#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class CCLabelQJTTF;
class SystemLabel;

/** The player's account: what it is bound to, the way to another one, and a new one for this device. */
class SetAccountView : public PopupBaseView, public LayoutOwner
{
public:
    static SetAccountView* create();
    void onUpdateState();

    Node* getGuideNode(const std::string& name) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;

private:
    bool init() override;
    void showPlayer();
    void offerNewAccount();

    void onBindClick(RefObject* sender, unsigned event);
    void onChangeClick(RefObject* sender, unsigned event);

    // A new account. One that nothing leads back to is given up only after a second warning.
    void onNewAccountClick(RefObject* sender, unsigned event);
    void onStartNewAccount();
    void onSendNewAccount();
    void onRetWarOKNewAccount(RefObject* object);
    void warn(const char* titleId, const std::string& text, Handler<> yes);

    bool m_isLossConfirmed = false;
    std::string m_fbUid; // "" is not bound, as for the others
    std::string m_fbName;
    std::string m_gpUid;
    std::string m_gpName;

    Bound<Button> m_bindBtn;
    Bound<Button> m_changeBtn;
    Bound<Button> m_newBtn;
    Bound<Node> m_viewBg;
    Bound<Node> m_iconNode;
    Bound<SystemLabel> m_nameLabel;
    Bound<CCLabelQJ> m_castleLabel;
    Bound<CCLabelQJTTF> m_fbActLabel;
    Bound<CCLabelQJTTF> m_gpActLabel;
    Bound<CCLabelQJTTF> m_fbActMsgLabel;
    Bound<CCLabelQJTTF> m_gpActMsgLabel;
    Bound<CCLabelQJ> m_noAct1Label;
    Bound<CCLabelQJ> m_noAct2Label;
    Bound<CCLabelQJ> m_newActLabel;
    Bound<CCLabelQJ> m_rdMsgLabel;
};
