#pragma once

class ValueDict;

/** The push "push.territory.flag.create". */
class WolrdBannerBuildPush
{
public:
    static void handleResponse(ValueDict* message);
};
