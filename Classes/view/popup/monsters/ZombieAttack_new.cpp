#include "view/popup/monsters/ZombieAttack_new.h"

#include "engine/base/Log.h"

ZombieAttack_new* ZombieAttack_new::create(int /*kind*/)
{
    PENDING();
    return nullptr;
}

void ZombieAttack_new::static_FlyHint(int /*kind*/)
{
    PENDING();
}
