#pragma once

class ValueDict;

/** The push "push.alliance.apply". */
class AllianceApplyNumPush
{
public:
    static void handleResponse(ValueDict* message);
};
