/*
 * Declares a static handler, so the push is taken without an object.
 */
#pragma once

class ValueDict;

/** The push "success.alliancetile.hold.push". */
class SuccessAlliancetileHoldPush
{
public:
    static void handleResponse(ValueDict* message);
};
