#include "scene/world/SuperMinePopupView.h"

#include "engine/base/Log.h"

SuperMinePopupView* SuperMinePopupView::create(WorldResourceType /*type*/, int /*tileIndex*/)
{
    PENDING();
    return nullptr;
}
