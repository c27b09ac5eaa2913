#pragma once

class ValueDict;

/** The push "push.streak.all". */
class CKFWarInfoPush
{
public:
    static void handleResponse(ValueDict* message);
};
