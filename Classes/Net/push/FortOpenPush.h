#pragma once

class ValueDict;

/** The push "fort.open". */
class FortOpenPush
{
public:
    static void handleResponse(ValueDict* message);
};
