#pragma once

class ValueDict;

/** The push "push.open.alliancezone". */
class AllianceZoneOpenPush
{
public:
    static void handleRecieve(ValueDict* message);
};
