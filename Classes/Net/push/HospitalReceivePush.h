#pragma once

class ValueDict;

/** The push "hospital.receive". */
class HospitalReceivePush
{
public:
    static void handleResponse(ValueDict* message);
};
