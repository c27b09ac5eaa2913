#pragma once

class ValueDict;

/** The push "push.al.dismiss". */
class AllianceDismissPush
{
public:
    static void handleResponse(ValueDict* message);
};
