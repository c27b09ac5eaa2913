/*
 * Answers what the base list asks of it: which reports there are, how large the row of a report is
 * and which cell shows it.
 */
#pragma once

#include "view/popup/mail/ReportListView.h"

class MailClearDenseCellFogInfo;

/** All reports of cleared fog. */
class MailClearDenseFogPopVew : public ReportListView
{
public:
    static MailClearDenseFogPopVew* create(MailClearDenseCellFogInfo* mail);

protected:
    ValueArray* reports() const override;
    Size sizeOf(RefObject* report) const override;
    TableViewCell* cellOf(RefObject* report) override;

private:
    bool init(MailClearDenseCellFogInfo* mail);

    MailClearDenseCellFogInfo* m_fogs = nullptr; // the base keeps it
};
