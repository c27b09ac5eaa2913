#include "view/popup/mail/MailWritePopUpView.h"

#include "engine/base/Log.h"

MailWritePopUpView* MailWritePopUpView::create(const std::string& /*toName*/, const std::string& /*title*/,
                                               const std::string& /*allianceId*/,
                                               const std::string& /*thanksUid*/)
{
    PENDING();
    return nullptr;
}

MailWritePopUpView* MailWritePopUpView::createWithGift(const std::string& /*toName*/, int /*giftItemId*/,
                                                       int /*consumedItemId*/)
{
    PENDING();
    return nullptr;
}
