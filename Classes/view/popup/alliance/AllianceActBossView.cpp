#include "view/popup/alliance/AllianceActBossView.h"

#include "engine/base/Log.h"

AllianceActBossView* AllianceActBossView::create(ActivityEventObj* /*event*/)
{
    PENDING();
    return nullptr;
}
