/*
 * Shows the gathering reports of one mail as a list, handing ReportListView the entries, sizes and
 * cells it asks for.
 */
#include "view/popup/mail/MailResourcePopUpView.h"

#include "Ext/Everyday.h"
#include "Net/command/MailReadCommands.h"
#include "controller/MailController.h"
#include "model/MailResourceInfo.h"
#include "view/popup/mail/ReportParts.h"
#include "view/popup/mail/ResourceReportCells.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Sheets.h"

MailResourcePopUpView* MailResourcePopUpView::create(MailResourceCellInfo* mail)
{
    return createWith<MailResourcePopUpView>(&MailResourcePopUpView::init, mail);
}

bool MailResourcePopUpView::init(MailResourceCellInfo* mail)
{
    static constexpr Kind kind{MailReadBatchCommand::gatheringReports,
                               MailController::resourceListChange,
                               "105513",
                               "105516",
                               {225, 207, 164}};
    releaseSheetsWith(this, {}, {CCLoadSpriteType::goods});
    // Has to precede initList, since the overrides below read the reports through this pointer.
    m_gathered = mail;
    return initList(mail, kind);
}

ValueArray* MailResourcePopUpView::reports() const
{
    return m_gathered->resourceList;
}

Size MailResourcePopUpView::sizeOf(RefObject* report) const
{
    // The width depends only on the screen, the height also on the report. The cast relies on
    // resourceList holding nothing but MailResourceInfo.
    return {byScreen(640.f, 1450.f),
            screenZoom() * MailResourceCell::heightOf(*static_cast<MailResourceInfo*>(report))};
}

TableViewCell* MailResourcePopUpView::cellOf(RefObject* report)
{
    return m_list->cell<MailResourceCell>(static_cast<MailResourceInfo*>(report), m_gathered);
}
