#pragma once

class ValueDict;

/** The pushes "push.pay" and "push.limitgift". */
class PayPush
{
public:
    static void handleResponse(ValueDict* message);
    static void handleLimitNumResponse(ValueDict* message);
};

/** The push "exchange.new". */
class GoldExchangePush
{
public:
    static void handleResponse(ValueDict* message);
};
