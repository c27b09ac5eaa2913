#include "view/popup/mail/MailReadPopUpView.h"

#include "engine/base/Log.h"

MailReadPopUpView* MailReadPopUpView::create(MailInfo* /*mail*/)
{
    PENDING();
    return nullptr;
}
