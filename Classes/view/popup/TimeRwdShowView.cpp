/*
 * Returns null from create, so a caller gets no popup.
 */
#include "view/popup/TimeRwdShowView.h"

#include "engine/base/Log.h"

TimeRwdShowView* TimeRwdShowView::create()
{
    PENDING();
    return nullptr;
}
