#include "view/popup/dragons/DragonGetUnLockTile.h"

#include "engine/base/Log.h"

DragonGetUnLockTile* DragonGetUnLockTile::create()
{
    PENDING();
    return nullptr;
}

Node* DragonGetUnLockTile::getGuideNode(const std::string& /*name*/)
{
    PENDING();
    return nullptr;
}

void DragonGetUnLockTile::setCallBack(VoidCallback* /*callback*/)
{
    PENDING();
}

void DragonGetUnLockTile::setFlyWorldPoint(const Point& /*point*/)
{
    PENDING();
}
