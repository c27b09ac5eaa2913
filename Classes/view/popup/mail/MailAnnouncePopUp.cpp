#include "view/popup/mail/MailAnnouncePopUp.h"

#include "engine/base/Log.h"

MailAnnouncePopUp* MailAnnouncePopUp::create(MailInfo* /*mail*/)
{
    PENDING();
    return nullptr;
}
