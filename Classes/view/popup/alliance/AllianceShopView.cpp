#include "view/popup/alliance/AllianceShopView.h"

#include "engine/base/Log.h"

AllianceShopView* AllianceShopView::create(int /*page*/, int /*resource*/)
{
    PENDING();
    return nullptr;
}
