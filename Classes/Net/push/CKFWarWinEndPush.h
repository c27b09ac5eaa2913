#pragma once

class ValueDict;

/** The push "shut.down.streak". */
class CKFWarWinEndPush
{
public:
    static void handleResponse(ValueDict* message);
};
