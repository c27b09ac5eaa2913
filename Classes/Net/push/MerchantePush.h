#pragma once

class ValueDict;

/** The push "push.businessman.refresh". */
class MerchantePush
{
public:
    static void handleResponse(ValueDict* message);
};
