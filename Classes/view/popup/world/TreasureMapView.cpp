#include "view/popup/world/TreasureMapView.h"

#include "engine/base/Log.h"

TreasureMapView* TreasureMapView::create(int /*colour*/, int /*itemId*/)
{
    PENDING();
    return nullptr;
}
