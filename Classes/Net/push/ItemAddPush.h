#pragma once

class ValueDict;

/** The push "push.item.add". */
class ItemAddPush
{
public:
    static void handleResponse(ValueDict* message);
};
