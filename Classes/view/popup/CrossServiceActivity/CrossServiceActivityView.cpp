#include "view/popup/CrossServiceActivity/CrossServiceActivityView.h"

#include "engine/base/Log.h"

CrossServiceActivityView* CrossServiceActivityView::create(ActivityEventObj* /*event*/)
{
    PENDING();
    return nullptr;
}
