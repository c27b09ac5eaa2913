#pragma once

class ValueDict;

/** Leads each message of the server that no command waits for to the handler of its key. */
class PushBase
{
public:
    static void handleResponse(ValueDict* message);
};
