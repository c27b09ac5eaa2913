#include "scene/cropscene/CommodityCCB.h"

#include "engine/base/Log.h"

CommodityCCB* CommodityCCB::create()
{
    PENDING();
    return nullptr;
}

bool CommodityCCB::ccTouchBegan(Touch* /*touch*/)
{
    PENDING();
    return false;
}

void CommodityCCB::ccTouchEnded(Touch* /*touch*/)
{
    PENDING();
}
