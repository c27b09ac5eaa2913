#include "view/popup/events/DailyRwdView.h"

#include "engine/base/Log.h"

DailyRwdView* DailyRwdView::create(int /*mode*/)
{
    PENDING();
    return nullptr;
}
