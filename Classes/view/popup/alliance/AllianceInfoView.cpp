#include "view/popup/alliance/AllianceInfoView.h"

#include "engine/base/Log.h"

AllianceInfoView* AllianceInfoView::create(AllianceInfo* /*alliance*/)
{
    PENDING();
    return nullptr;
}
