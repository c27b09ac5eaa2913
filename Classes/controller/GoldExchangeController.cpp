#include "controller/GoldExchangeController.h"

#include "engine/base/Log.h"

GoldExchangeController* GoldExchangeController::getInstance()
{
    static auto* instance = new GoldExchangeController();
    return instance;
}

bool GoldExchangeController::hasrapid_growthGoldExchange()
{
    PENDING();
    return false;
}

void GoldExchangeController::openrapid_growthGoldExchange()
{
    PENDING();
}

void GoldExchangeController::infoRandGift(ValueDict* /*params*/)
{
    PENDING();
}

void GoldExchangeController::endPay()
{
    PENDING();
}
