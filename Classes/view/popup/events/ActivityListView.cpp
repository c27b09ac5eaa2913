#include "view/popup/events/ActivityListView.h"

#include "engine/base/Log.h"

ActivityListView* ActivityListView::create()
{
    PENDING();
    return nullptr;
}
