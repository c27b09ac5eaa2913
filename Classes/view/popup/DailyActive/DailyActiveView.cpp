#include "view/popup/DailyActive/DailyActiveView.h"

#include "engine/base/Log.h"

DailyActiveView* DailyActiveView::create()
{
    PENDING();
    return nullptr;
}
