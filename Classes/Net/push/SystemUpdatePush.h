#pragma once

class ValueDict;

/** The push "push.server.tostop": the server will stop soon. */
class SystemUpdatePush
{
public:
    static void handleResponse(ValueDict* message);
};
