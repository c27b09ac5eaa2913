#include "scene/world/TerritoryBannerPopupView.h"

#include "engine/base/Log.h"

TerritoryBannerPopupView* TerritoryBannerPopupView::create(int /*tileIndex*/, const std::string& /*flag*/)
{
    PENDING();
    return nullptr;
}
