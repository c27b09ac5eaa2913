#include "view/dragonView/DragonBuildUpgradeView.h"

#include "engine/base/Log.h"

DragonBuildUpgradeView* DragonBuildUpgradeView::create(int /*buildKey*/, int /*slot*/)
{
    PENDING();
    return nullptr;
}
