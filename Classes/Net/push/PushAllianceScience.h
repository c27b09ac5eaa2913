#pragma once

class ValueDict;

/** The push "push.al.science". */
class PushAllianceScience
{
public:
    static void handleResponse(ValueDict* message);
};
