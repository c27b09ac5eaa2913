#include "view/popup/mail/MailGiftReadPopUpView.h"

#include "engine/base/Log.h"

MailGiftReadPopUpView* MailGiftReadPopUpView::create(MailInfo* /*mail*/)
{
    PENDING();
    return nullptr;
}
