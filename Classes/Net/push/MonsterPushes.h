#pragma once

class ValueDict;

/** The push "push.monster.attack". */
class MonsterAttackPush
{
public:
    static void handleResponse(ValueDict* message);
};
