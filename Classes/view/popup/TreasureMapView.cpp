/*
 * Answers each call to create with null, whatever the arguments.
 */
#include "view/popup/TreasureMapView.h"

#include "engine/base/Log.h"

TreasureMapView* TreasureMapView::create(int /*colour*/, int /*itemId*/)
{
    PENDING();
    return nullptr;
}
