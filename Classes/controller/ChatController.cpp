#include "controller/ChatController.h"

#include "engine/base/Log.h"

ChatController* ChatController::getInstance()
{
    static auto* instance = new ChatController();
    return instance;
}

void ChatController::purgeData()
{
    PENDING();
}

void ChatController::receiveChat(ValueDict* /*params*/)
{
    PENDING();
}

void ChatController::showLatestMessage(int /*channel*/)
{
    PENDING();
}

void ChatController::getNewMsg(const std::string& /*summary*/)
{
    PENDING();
}

void ChatController::setDisableTranslateLang()
{
    PENDING();
}

bool ChatController::getIsNoticeOpen()
{
    PENDING();
    return false;
}

void ChatController::setIsNoticeOpen(bool /*open*/)
{
    PENDING();
}

int ChatController::getNoticeShowTime()
{
    PENDING();
    return 2;
}

void ChatController::setNoticeShowTime(int /*seconds*/)
{
    PENDING();
}

int ChatController::getNoticeCharMax()
{
    PENDING();
    return 140;
}

void ChatController::setNoticeCharMax(int /*count*/)
{
    PENDING();
}

int ChatController::getNoticePrice()
{
    PENDING();
    return 0;
}

void ChatController::setNoticePrice(int /*gold*/)
{
    PENDING();
}

double ChatController::getNoticeBanTime()
{
    PENDING();
    return 0;
}

void ChatController::setNoticeBanTime(double /*serverSeconds*/)
{
    PENDING();
}

int ChatController::getBanTime()
{
    PENDING();
    return 0;
}

void ChatController::setBanTime(int /*seconds*/)
{
    PENDING();
}

void ChatController::notifyMsgToAndroid(ValueArray* /*records*/, int /*channelType*/,
                                        const std::string& /*channelId*/, const std::string& /*customName*/,
                                        bool /*isModerator*/)
{
    PENDING();
}

void ChatController::callQMApiForGoogleTranslate()
{
    PENDING();
}

void ChatController::getTranslateInfo(const std::string& /*reply*/, std::string& /*sourceLanguage*/,
                                      std::string& /*translation*/)
{
    PENDING();
}

bool ChatController::sendCountryChat(const char* /*msg*/, int /*type*/, int /*post*/,
                                     const std::string& /*sendLocalTime*/, const char* /*dialog*/,
                                     ValueArray* /*msgarr*/)
{
    PENDING();
    return false;
}
