#pragma once

class ValueDict;

/** The push "achieve.push". */
class AchievementPush
{
public:
    static void handleResponse(ValueDict* message);
};
