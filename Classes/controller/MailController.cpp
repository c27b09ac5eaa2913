#include "controller/MailController.h"

#include "engine/base/Log.h"

MailController* MailController::getInstance()
{
    static auto* instance = new MailController();
    return instance;
}

void MailController::addMail(ValueDict* /*mail*/, bool /*isReadContent*/, bool /*post*/, float /*delay*/)
{
    PENDING();
}

bool MailController::isMailFull(int /*box*/)
{
    PENDING();
    return false;
}

bool MailController::sendMail(const std::string& /*toName*/, const std::string& /*title*/,
                              const std::string& /*contents*/, const std::string& /*allianceId*/,
                              const std::string& /*mailUid*/, bool /*getUnread*/, int /*type*/,
                              const std::string& /*thanksUid*/, bool /*flag*/)
{
    PENDING();
    return false;
}

void MailController::clearOpMails()
{
    PENDING();
}

void MailController::showMailTips(const std::string& /*mailId*/)
{
    PENDING();
}

void MailController::showMailPopupFromAnroid(MailInfo* /*mail*/)
{
    PENDING();
}

int MailController::getNewMailUnreadNum()
{
    PENDING();
    return 0;
}

void MailController::setNewMailUnreadNum(int /*count*/)
{
    PENDING();
}

bool MailController::getChatRoomEnable()
{
    PENDING();
    return false;
}

void MailController::setChatRoomEnable(bool /*enabled*/)
{
    PENDING();
}

bool MailController::getIsNewMailListEnable()
{
    PENDING();
    return false;
}

void MailController::setIsNewMailListEnable(bool /*enabled*/)
{
    PENDING();
}

bool MailController::getIsNewMailUIEnable()
{
    PENDING();
    return false;
}

void MailController::setIsNewMailUIEnable(bool /*enabled*/)
{
    PENDING();
}

ValueArray* MailController::getSortMailByTime(ValueArray* /*uids*/)
{
    PENDING();
    return nullptr;
}
