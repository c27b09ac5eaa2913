#pragma once

class ValueDict;

/** The push "push.territory.flag.update". */
class TerritoryBannerPush
{
public:
    static void handleResponse(ValueDict* message);
};
