#pragma once

class ValueDict;

/** The push "push.sock.new". */
class ChristmasPush
{
public:
    static void handleResponse(ValueDict* message);
};
