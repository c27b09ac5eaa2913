#pragma once

class ValueDict;

/** The push "genInfo.push". */
class GeneralPush
{
public:
    static void handleResponse(ValueDict* message);
};
