#include "view/guiExt/FlyCBuildView.h"

#include "engine/base/Log.h"

FlyCBuildView* FlyCBuildView::create()
{
    PENDING();
    return nullptr;
}

void FlyCBuildView::onShowInfo(int /*exp*/, int /*power*/)
{
    PENDING();
}

void FlyCBuildView::onShowPowerInfo(int /*power*/)
{
    PENDING();
}
