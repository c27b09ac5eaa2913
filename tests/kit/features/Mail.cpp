/*
 * Renews the mail controller on forget, and describes the unread mails by kind. The counts come
 * from GlobalData and not from the controller.
 */
#include "controller/MailController.h"
#include "kit/Feature.h"
#include "model/GlobalData.h"

namespace
{
void forget()
{
    renew(MailController::getInstance());
}

void tell(Belongings& all)
{
    const MailCountObj& count = GlobalData::shared()->mailCount;
    // A count of 0 is listed as well, unlike an item that has run out.
    all.insert({{"unread mails of the system", std::to_string(count.sysR)},
                {"unread mails of players", std::to_string(count.perR)},
                {"unread reports", std::to_string(count.fightR)},
                {"unread mails of the studio", std::to_string(count.studioR)}});
}

const Feature::Added mail({.forget = forget, .told = tell});
} // namespace
