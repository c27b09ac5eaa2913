#pragma once

class ValueDict;

/** The push "push.item.del". */
class ItemDelPush
{
public:
    static void handleResponse(ValueDict* message);
};
