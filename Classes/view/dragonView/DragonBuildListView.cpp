#include "view/dragonView/DragonBuildListView.h"

#include "engine/base/Log.h"

DragonBuildListView* DragonBuildListView::create(int /*slot*/)
{
    PENDING();
    return nullptr;
}
