#include "view/popup/alliance/CheckAllianceInfoView.h"

#include "engine/base/Log.h"

CheckAllianceInfoView* CheckAllianceInfoView::create(AllianceInfo* /*alliance*/)
{
    PENDING();
    return nullptr;
}
