#pragma once

class ValueDict;

/** The push "push.territory.update". */
class TerritoryInformationPush
{
public:
    static void handleResponse(ValueDict* message);
};
