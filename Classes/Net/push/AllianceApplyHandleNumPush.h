/*
 * Declares a push handler that is called without an instance.
 */
#pragma once

class ValueDict;

/** The push "push.alliance.apply.handle". */
class AllianceApplyHandleNumPush
{
public:
    static void handleResponse(ValueDict* message);
};
