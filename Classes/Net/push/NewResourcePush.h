#pragma once

class ValueDict;

/** The push "push.city.saferefresh". */
class NewResourcePush
{
public:
    static void handleResponse(ValueDict* message);
};
