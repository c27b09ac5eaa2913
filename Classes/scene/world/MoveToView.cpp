#include "scene/world/MoveToView.h"

#include "engine/base/Log.h"

MoveToView* MoveToView::create()
{
    PENDING();
    return nullptr;
}
