#pragma once

class ValueDict;

/** The push "push.build_finish_upgrade". */
class DrillsFinishUpgrade
{
public:
    static void handleResponse(ValueDict* params);
};
