/*
 * Fills the report list with the resources that allies sent. The view supplies the entries, their
 * sizes and their cells from one mail, while the list itself is run by ReportListView.
 */
#include "view/popup/mail/MailResourceHelpView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Net/command/MailReadCommands.h"
#include "controller/MailController.h"
#include "engine/draw/Sprite.h"
#include "model/MailResourceInfo.h"
#include "view/popup/mail/ReportParts.h"
#include "view/popup/mail/ResourceReportCells.h"
#include "view/shapes/ListView.h"

MailResourceHelpView* MailResourceHelpView::create(MailResourceHelpCellInfo* mail)
{
    return createWith<MailResourceHelpView>(&MailResourceHelpView::init, mail);
}

bool MailResourceHelpView::init(MailResourceHelpCellInfo* mail)
{
    static constexpr Kind kind{MailReadBatchCommand::resourceHelpReports, MailController::resourceListChange,
                               "105513", "114121"};
    // Set before initList, so that reports and cellOf have their mail whenever the base calls
    // them.
    m_sent = mail;
    if (!initList(mail, kind))
        return false;
    // Added only after initList has succeeded, as the node is bound from the layout.
    m_battlePicNode->addChild(CCLoadSprite::createSprite("Mail_caiji.png"));
    return true;
}

bool MailResourceHelpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return ReportListView::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node).MEMBERS(m_battlePicNode);
}

ValueArray* MailResourceHelpView::reports() const
{
    return m_sent->helpList;
}

Size MailResourceHelpView::sizeOf(RefObject* report) const
{
    // The height comes from the report itself, so rows can differ; each entry of helpList must be
    // a MailResourceHelpInfo for the cast to hold.
    return {byScreen(640.f, 1450.f),
            screenZoom() * MailResourceHelpCell::heightOf(*static_cast<MailResourceHelpInfo*>(report))};
}

TableViewCell* MailResourceHelpView::cellOf(RefObject* report)
{
    return m_list->cell<MailResourceHelpCell>(static_cast<MailResourceHelpInfo*>(report), m_sent);
}
