/*
 * Declares a dialog that holds two callbacks, one for each answer. Both ways of saying No go
 * through onCancelClick.
 */
#pragma once

#include "view/popup/friends/InvitationDialog.h"

class Button;
class CCLabelQJ;
class VoidCallback;

/** Asks a player with a grown city before he names who invited him. Closing it is a No. */
class InviteWarningView : public InvitationDialog
{
public:
    static InviteWarningView* create(VoidCallback* yes, VoidCallback* no);

    virtual VoidCallback* getYesCallback() { return m_yes; }
    virtual void setYesCallback(VoidCallback* yes) { m_yes = yes; }
    virtual VoidCallback* getNoCallback() { return m_no; }
    virtual void setNoCallback(VoidCallback* no) { m_no = no; }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    /* Its parameters differ from those of the inherited init, so it is no override; create has to
       name this one. */
    bool init(VoidCallback* yes, VoidCallback* no);
    void onOKClick(RefObject* sender, unsigned event);
    void onCancelClick(RefObject* sender, unsigned event);
    /* Null and 0 will do because onCancelClick uses neither argument. */
    void onTouchedBeside() override { onCancelClick(nullptr, 0); }

    Bound<CCLabelQJ> m_infoLabel;
    Bound<Button> m_okBtn;
    Bound<Button> m_cancelBtn;
    /* Kept by the dialog until an answer comes; null means that nothing is to run. */
    CCSafeObject<VoidCallback> m_yes;
    CCSafeObject<VoidCallback> m_no;
};
