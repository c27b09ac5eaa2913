#include "controller/LuaController.h"

#include "engine/base/Log.h"

LuaController* LuaController::getInstance()
{
    static auto* instance = new LuaController;
    return instance;
}

bool LuaController::isLuaOpen()
{
    PENDING();
    return false;
}

bool LuaController::initLua()
{
    PENDING();
    return false;
}

std::string LuaController::getLuaPath()
{
    PENDING();
    return {};
}

std::string LuaController::getLuaFile()
{
    PENDING();
    return {};
}

bool LuaController::checkActLuaValid(ActivityEventObj* /*event*/)
{
    PENDING();
    return false;
}

bool LuaController::checkLuaValid(const std::string& /*panelName*/, const std::string& /*panelCode*/,
                                  const std::string& /*packType*/)
{
    PENDING();
    return false;
}

bool LuaController::showNoramlIcon(const std::string& /*panelName*/)
{
    PENDING();
    return false;
}

void LuaController::sendCMD(const std::string& /*key*/, ValueDict* /*params*/)
{
    PENDING();
}

void LuaController::backCMD(const std::string& /*key*/, ValueDict* /*reply*/)
{
    PENDING();
}

ValueDict* LuaController::getCMDParams(const std::string& /*key*/)
{
    PENDING();
    return nullptr;
}

void LuaController::initExchangeGiftInfo(ValueArray* /*gifts*/)
{
    PENDING();
}

void LuaController::updateExchangeGiftInfo(const std::string& /*receiverId*/, const std::string& /*packId*/,
                                           double /*seconds*/)
{
    PENDING();
}

std::string LuaController::getComtainsStr(const std::string& /*packId*/)
{
    PENDING();
    return {};
}

void LuaController::toSelectUser(const std::string& /*packId*/, bool /*closeAll*/, int /*backTo*/)
{
    PENDING();
}

void LuaController::backToExchange(int /*backTo*/)
{
    PENDING();
}

bool LuaController::canSendExchange(const std::string& /*packId*/, const std::string& /*uid*/,
                                    const std::string& /*name*/, int /*type*/, bool /*showMessage*/)
{
    PENDING();
    return true;
}

void LuaController::callPaymentToFriend(const std::string& /*packId*/, const std::string& /*uid*/,
                                        const std::string& /*name*/)
{
    PENDING();
}

void LuaController::clearChatNotice()
{
    PENDING();
}

void LuaController::changeChatNotice(RefObject* /*object*/)
{
    PENDING();
}

void LuaController::addSystemUpdate(double /*countDown*/, bool /*isLogin*/, const std::string& /*tip*/,
                                    FlyHintType /*type*/, const std::string& /*icon*/)
{
    PENDING();
}

void LuaController::setTranslateMark()
{
    PENDING();
}

void LuaController::showExchangeSale(Node* /*container*/, GoldExchangeItem* /*pack*/)
{
    PENDING();
}

void LuaController::createExchangeIcon(Node* /*container*/, const std::string& /*offer*/)
{
    PENDING();
}

Rect LuaController::createExchangeAdvCell(Node* /*container*/, const std::string& /*offer*/)
{
    PENDING();
    return {};
}

void LuaController::addChatNotice(ValueDict* /*notice*/)
{
    PENDING();
}

std::string LuaController::encodeUrl(const std::string& text)
{
    PENDING();
    return text;
}

void LuaController::translate(const std::string& /*text*/, const std::string& /*language*/, int /*attempt*/,
                              int /*type*/)
{
    PENDING();
}

Node* LuaController::createActivityListCellSprite(ActivityEventObj* /*event*/)
{
    PENDING();
    return nullptr;
}

Node* LuaController::createActivityAdCell(ActivityEventObj* /*event*/)
{
    PENDING();
    return nullptr;
}

Node* LuaController::createActivityView(ActivityEventObj* /*event*/)
{
    PENDING();
    return nullptr;
}

Node* LuaController::createActivityRwdView(ActivityEventObj* /*event*/)
{
    PENDING();
    return nullptr;
}

std::string LuaController::getBuyBtnLabel(const std::string& /*eventId*/)
{
    PENDING();
    return {};
}

std::string LuaController::getCollectLabel(const std::string& /*eventId*/)
{
    PENDING();
    return {};
}

std::string LuaController::getActRefTip(const std::string& /*eventId*/)
{
    PENDING();
    return {};
}

std::string LuaController::getActTips(const std::string& /*eventId*/)
{
    PENDING();
    return {};
}
