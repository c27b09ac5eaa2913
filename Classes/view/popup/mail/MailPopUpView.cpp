#include "view/popup/mail/MailPopUpView.h"

#include "engine/base/Log.h"

MailPopUpView* MailPopUpView::create(int /*tab*/)
{
    PENDING();
    return nullptr;
}
