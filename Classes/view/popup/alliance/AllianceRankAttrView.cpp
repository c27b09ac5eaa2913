#include "view/popup/alliance/AllianceRankAttrView.h"

#include "engine/base/Log.h"

AllianceRankAttrView* AllianceRankAttrView::create()
{
    PENDING();
    return nullptr;
}
