#include "view/popup/mail/MailDialogView.h"

#include "engine/base/Log.h"

MailDialogView* MailDialogView::create(MailInfo* /*mail*/)
{
    PENDING();
    return nullptr;
}
