#pragma once

class ValueDict;

/** The push "al.shop.update". */
class AllianceShopPush
{
public:
    static void handleResponse(ValueDict* message);
};
