#pragma once

class ValueDict;

/** The push "push.someone.helpyou". */
class AllianceStaminaHelpOnePush
{
public:
    static void handleRecieve(ValueDict* message);
};
