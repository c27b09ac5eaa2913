#include "view/popup/city/MoveBuildView.h"

#include "engine/base/Log.h"

MoveBuildView* MoveBuildView::create()
{
    PENDING();
    return nullptr;
}
