#pragma once

class ValueDict;

/** The push "lost.alliancetile.push". */
class LostAlliancetilePush
{
public:
    static void handleResponse(ValueDict* message);
};
