#include "scene/cropscene/SeaMonsterCCB.h"

#include "engine/base/Log.h"

SeaMonsterCCB* SeaMonsterCCB::create()
{
    PENDING();
    return nullptr;
}

bool SeaMonsterCCB::ccTouchBegan(Touch* /*touch*/)
{
    PENDING();
    return false;
}

void SeaMonsterCCB::ccTouchEnded(Touch* /*touch*/)
{
    PENDING();
}
