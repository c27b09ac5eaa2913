#pragma once

class ValueDict;

/** The push "exchange.new". */
class GoldExchangePush
{
public:
    static void handleResponse(ValueDict* message);
};
