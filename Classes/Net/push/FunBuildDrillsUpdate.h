#pragma once

class ValueDict;

/** The push "push.school.march.update". */
class FunBuildDrillsUpdate
{
public:
    static void handleResponse(ValueDict* message);
};
