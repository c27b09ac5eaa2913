#include "view/popup/events/ActivityPopupView.h"

#include "engine/base/Log.h"

ActivityPopupView* ActivityPopupView::create(const std::string& /*eventId*/)
{
    PENDING();
    return nullptr;
}
