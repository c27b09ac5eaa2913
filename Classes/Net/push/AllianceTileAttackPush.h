/*
 * Declares one static handler, so no object is needed to call it.
 */
#pragma once

class ValueDict;

/** The push "alliance.tile.attack.push". */
class AllianceTileAttackPush
{
public:
    static void handleResponse(ValueDict* message);
};
