#pragma once

class ValueDict;

/** The push "push.user.update": the lord's level and experience, with the generals and resources that follow.
 */
class UserDataUpdatePush
{
public:
    static void handleResponse(ValueDict* message);
};
