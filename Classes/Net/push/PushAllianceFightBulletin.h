/*
 * Declares the handler; ValueDict is only named, so including this stays cheap.
 */
#pragma once

class ValueDict;

/** The push "push.al.fight.bulletin". */
class PushAllianceFightBulletin
{
public:
    static void handleResponse(ValueDict* message);
};
