#pragma once

class ValueDict;

/** The push "army.up". */
class GeneralUpdateDataPush
{
public:
    static void handleResponse(ValueDict* message);
};
