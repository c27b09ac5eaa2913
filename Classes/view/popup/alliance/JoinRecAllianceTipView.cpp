#include "view/popup/alliance/JoinRecAllianceTipView.h"

#include "engine/base/Log.h"

JoinRecAllianceTipView* JoinRecAllianceTipView::create()
{
    PENDING();
    return nullptr;
}
