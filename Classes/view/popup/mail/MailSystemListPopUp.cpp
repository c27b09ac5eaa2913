#include "view/popup/mail/MailSystemListPopUp.h"

#include "engine/base/Log.h"

MailSystemListPopUp* MailSystemListPopUp::create(int /*folder*/)
{
    PENDING();
    return nullptr;
}
