#include "scene/world/MinimapView.h"

#include "engine/base/Log.h"

MinimapView* MinimapView::create(int /*kingdomId*/)
{
    PENDING();
    return nullptr;
}
