#pragma once

class ValueDict;

/** The push "push.al.stamina.help". */
class AllianceStaminaHelpAllPush
{
public:
    static void handleRecieve(ValueDict* message);
};
