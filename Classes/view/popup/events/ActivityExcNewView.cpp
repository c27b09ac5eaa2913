#include "view/popup/events/ActivityExcNewView.h"

#include "engine/base/Log.h"

ActivityExcNewView* ActivityExcNewView::create(ActivityEventObj* /*event*/)
{
    PENDING();
    return nullptr;
}
