/*
 * Declares a push handler that is called without an instance.
 */
#pragma once

class ValueDict;

/** The push "push.al.contribution.cur". */
class AlliacnePushDailycontrbutionPerson
{
public:
    static void handleResponse(ValueDict* message);
};
