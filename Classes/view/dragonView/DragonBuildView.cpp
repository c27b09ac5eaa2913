#include "view/dragonView/DragonBuildView.h"

#include "engine/base/Log.h"

DragonBuildView* DragonBuildView::create(int /*buildKey*/)
{
    PENDING();
    return nullptr;
}
