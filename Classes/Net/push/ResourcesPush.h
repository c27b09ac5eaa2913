#pragma once

class ValueDict;

/** The push "push.city.refresh". */
class ResourcesPush
{
public:
    static void handleResponse(ValueDict* message);
};
