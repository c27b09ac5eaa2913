#pragma once

class ValueDict;

/** The push "push.win.streak". */
class CKFWorldWarInfoPush
{
public:
    static void handleResponse(ValueDict* message);
};
