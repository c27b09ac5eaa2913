#include "view/popup/events/PortActView.h"

#include "engine/base/Log.h"

PortActView* PortActView::create(int /*openDailyFirst*/, int /*openVipOnClose*/)
{
    PENDING();
    return nullptr;
}
