#include "view/popup/city/TimeRwdShowView.h"

#include "engine/base/Log.h"

TimeRwdShowView* TimeRwdShowView::create()
{
    PENDING();
    return nullptr;
}
