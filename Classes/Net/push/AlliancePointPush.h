#pragma once

class ValueDict;

/** The push "al.point.push". */
class AlliancePointPush
{
public:
    static void handleResponse(ValueDict* message);
};
