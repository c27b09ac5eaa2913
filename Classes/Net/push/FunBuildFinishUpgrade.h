#pragma once

class ValueDict;

/** The push "push.build_finish_upgrade". */
class FunBuildFinishUpgrade
{
public:
    static void handleResponse(ValueDict* message);
};
