#include "view/popup/alliance/AllianceJoinPushPopupView.h"

#include "engine/base/Log.h"

AllianceJoinPushPopupView* AllianceJoinPushPopupView::create()
{
    PENDING();
    return nullptr;
}
