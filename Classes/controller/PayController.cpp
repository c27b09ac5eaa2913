#include "controller/PayController.h"

#include "engine/base/Log.h"

PayController* PayController::getInstance()
{
    static auto* instance = new PayController();
    return instance;
}

void PayController::callPayment(GoldExchangeItem* /*pack*/, const std::string& /*entrance*/)
{
    PENDING();
}

void PayController::callPaymentToFriend(GoldExchangeItem* /*pack*/, const std::string& /*friendUid*/)
{
    PENDING();
}

void PayController::setPayNumber(int /*packId*/, int /*count*/)
{
    PENDING();
}

void PayController::resetPayState()
{
    PENDING();
}

void PayController::setItemId(const std::string& /*packId*/)
{
    PENDING();
}

void PayController::setGoldExchangeSaleBoughtFlag(const std::string& /*packId*/, bool /*bought*/)
{
    PENDING();
}

std::string PayController::getDollarText(const std::string& /*dollar*/, const std::string& /*productId*/)
{
    PENDING();
    return {};
}

void PayController::initGoogle()
{
    PENDING();
}

void PayController::removeWebView()
{
    PENDING();
}

void PayController::showErrorDialog()
{
    PENDING();
}

void PayController::addOrderCache(const std::string& /*store*/, const std::string& /*orderId*/,
                                  const std::string& /*f2*/, const std::string& /*f3*/,
                                  const std::string& /*f4*/, const std::string& /*f5*/,
                                  const std::string& /*f6*/)
{
    PENDING();
}

void PayController::removeOrderCache(const std::string& /*orderId*/)
{
    PENDING();
}

bool PayController::checkPurchaseSuccessed(const std::string& /*orderId*/)
{
    PENDING();
    return false;
}

void PayController::addToPurchaseIdList(const std::string& /*orderId*/)
{
    PENDING();
}

void PayController::checkPurchaseInfoList()
{
    PENDING();
}
