#pragma once

#include "Ext/Bindings.h"
#include "model/MailInfo.h"
#include "view/popup/PopupBaseView.h"

/** The report of what a dragon was sent to do. */
class MailDragonActionListView : public PopupBaseView, public LayoutOwner
{
public:
    static MailDragonActionListView* create(MailInfo* mail);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(MailInfo* mail);

    Bound<Node> m_backGround;
    Bound<Node> m_totalNode;
    Bound<Node> m_downNode;
};
