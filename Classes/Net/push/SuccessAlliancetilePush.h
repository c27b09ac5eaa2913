/*
 * Declares a static handler, so the push is taken without an object.
 */
#pragma once

class ValueDict;

/** The push "success.alliancetile.push". */
class SuccessAlliancetilePush
{
public:
    static void handleResponse(ValueDict* message);
};
