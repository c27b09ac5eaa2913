#pragma once

class ValueDict;

/**
 * Leads each message of the server that no command waits for to the handler of its key.
 *
 * A new push is a handler of the form of `PlayerInfoPush` and a row in the router's table. Until the log-in
 * data are applied, and while the app is in the background, none arrives.
 */
class PushBase
{
public:
    static void handleResponse(ValueDict* message);

    /** A push's "params"; null, with a log line, when it has none: its handler then changes nothing. */
    static ValueDict* paramsOf(ValueDict* message);
};
