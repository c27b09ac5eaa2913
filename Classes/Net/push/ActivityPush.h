#pragma once

class ValueDict;

/** The push "act.score.gcm". */
class ActivityPush
{
public:
    static void handleResponse(ValueDict* message);
};
