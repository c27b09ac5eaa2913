#include "scene/world/MonsterAttackUp.h"

#include "engine/base/Log.h"

MonsterAttackUp* MonsterAttackUp::create()
{
    PENDING();
    return nullptr;
}
