#include "view/popup/mail/MailResourceHelpView.h"

#include "engine/base/Log.h"

MailResourceHelpView* MailResourceHelpView::create(MailResourceHelpCellInfo* /*mail*/)
{
    PENDING();
    return nullptr;
}
