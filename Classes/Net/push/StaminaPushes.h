#pragma once

class ValueDict;

/** The push "push.stamina.rollback". */
class StaminaRollbackPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.someone.helpyou". */
class AllianceStaminaHelpOnePush
{
public:
    static void handleRecieve(ValueDict* message);
};

/** The push "push.al.stamina.help". */
class AllianceStaminaHelpAllPush
{
public:
    static void handleRecieve(ValueDict* message);
};
