#pragma once

class ValueDict;

/** The push "push.stamina.rollback". */
class StaminaRollbackPush
{
public:
    static void handleResponse(ValueDict* message);
};
