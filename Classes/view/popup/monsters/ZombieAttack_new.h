#pragma once

#include "engine/node/Node.h"

/** Warns of zombies before the city. */
class ZombieAttack_new : public Node
{
public:
    static ZombieAttack_new* create(int kind);
    static void static_FlyHint(int kind);
};
