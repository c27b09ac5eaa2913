#include "scene/cropscene/SpeBuildBtnsView.h"

#include "engine/base/Log.h"

SpeBuildBtnsView* SpeBuildBtnsView::create()
{
    PENDING();
    return nullptr;
}

void SpeBuildBtnsView::onShow(int /*id*/, int /*mode*/)
{
    PENDING();
}

void SpeBuildBtnsView::onHide()
{
    PENDING();
}

int SpeBuildBtnsView::getBuildId()
{
    PENDING();
    return -1;
}
