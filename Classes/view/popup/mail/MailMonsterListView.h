/*
 * Declares the list of hunt reports, which feeds the base class with the reports of one mail,
 * their row sizes and their cells, and reads them through a plain pointer.
 */
#pragma once

#include "view/popup/mail/ReportListView.h"

class MailMonsterCellInfo;

/** All reports of monster hunts. */
class MailMonsterListView : public ReportListView
{
public:
    static MailMonsterListView* create(MailMonsterCellInfo* mail);
    HudModes hudModes() const override { return {.slidIn = HudModes::mailReader}; }

protected:
    ValueArray* reports() const override;
    Size sizeOf(RefObject* report) const override;
    TableViewCell* cellOf(RefObject* report) override;

private:
    bool init(MailMonsterCellInfo* mail);

    MailMonsterCellInfo* m_hunts = nullptr; // the base keeps it
};
