#include "Net/push/PayPushes.h"

#include "Net/push/PushBase.h"
#include "engine/base/Log.h"

void PayPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void PayPush::handleLimitNumResponse(ValueDict* /*message*/)
{
    PENDING();
}

void GoldExchangePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

static const PushRoutes routes = {
    {"push.pay", PayPush::handleResponse},
    {"push.limitgift", PayPush::handleLimitNumResponse},
    {"exchange.new", GoldExchangePush::handleResponse},
};
