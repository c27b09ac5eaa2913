#include "view/popup/mail/MailResourcePopUpView.h"

#include "engine/base/Log.h"

MailResourcePopUpView* MailResourcePopUpView::create(MailResourceCellInfo* /*mail*/)
{
    PENDING();
    return nullptr;
}
