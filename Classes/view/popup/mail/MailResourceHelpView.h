/*
 * Declares the list view for resource help: ReportListView drives it through the three overrides,
 * which draw on the one mail given to create.
 */
#pragma once

#include "view/popup/mail/ReportListView.h"

class MailResourceHelpCellInfo;

/** All resources that allies have sent. */
class MailResourceHelpView : public ReportListView
{
public:
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    static MailResourceHelpView* create(MailResourceHelpCellInfo* mail);

protected:
    ValueArray* reports() const override;
    Size sizeOf(RefObject* report) const override;
    TableViewCell* cellOf(RefObject* report) override;

private:
    bool init(MailResourceHelpCellInfo* mail);

    MailResourceHelpCellInfo* m_sent = nullptr; // the base keeps it
    // Holds the picture that init adds; the layout must supply it.
    Bound<Node> m_battlePicNode;
};
