#pragma once

class ValueDict;

/** The push "push.kingdom.officer.add". */
class OfficerAddPush
{
public:
    static void handleResponse(ValueDict* message);
};
