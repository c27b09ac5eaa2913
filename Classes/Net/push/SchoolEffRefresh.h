#pragma once

class ValueDict;

/** The push "push.school_effect". */
class SchoolEffRefresh
{
public:
    static void handleResponse(ValueDict* message);
};
