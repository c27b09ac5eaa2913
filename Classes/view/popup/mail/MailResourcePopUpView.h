/*
 * Declares the list view for gathering reports, which plugs into ReportListView by overriding
 * where the entries come from, how large they are and which cell draws them.
 */
#pragma once

#include "view/popup/mail/ReportListView.h"

class MailResourceCellInfo;

/** All reports of gathering. */
class MailResourcePopUpView : public ReportListView
{
public:
    static MailResourcePopUpView* create(MailResourceCellInfo* mail);
    HudModes hudModes() const override { return {.slidIn = HudModes::mailReader}; }

protected:
    ValueArray* reports() const override;
    Size sizeOf(RefObject* report) const override;
    TableViewCell* cellOf(RefObject* report) override;

private:
    bool init(MailResourceCellInfo* mail);

    MailResourceCellInfo* m_gathered = nullptr; // the base keeps it
};
