/*
 * Declares the popup that lists a battle's armies, built once from the mail when it is created.
 */
#pragma once

#include "Ext/Bindings.h"
#include "model/MailInfo.h"
#include "view/popup/PopupBaseView.h"

class CCLabelQJ;
class ListView;
struct BattleDetailRow;

/** The troops of a battle, army by army and kind by kind. */
class MailBattleDetailView : public PopupBaseView, public LayoutOwner
{
public:
    static MailBattleDetailView* create(MailInfo* mail);
    // Declared here but defined in the source file, where BattleDetailRow is complete.
    ~MailBattleDetailView() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(MailInfo* mail);
    void generateData();
    void btnClose(RefObject* sender, unsigned event);

    CCSafeObject<MailInfo> m_mail; // the rows show its lists
    // The list's callbacks index into this, so a change to it needs a reload of m_list.
    std::vector<BattleDetailRow> m_rows;
    CCSafeObject<ListView> m_list;
    Bound<Node> m_infoContainer;
    Bound<CCLabelQJ> m_upTitle;
    Bound<Node> m_btnClose;
    Bound<Node> m_subNode;
};
