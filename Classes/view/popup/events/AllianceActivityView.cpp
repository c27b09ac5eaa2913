#include "view/popup/events/AllianceActivityView.h"

#include "engine/base/Log.h"

AllianceActivityView* AllianceActivityView::create(ActivityEventObj* /*event*/)
{
    PENDING();
    return nullptr;
}
