#include "scene/world/AllianceAreaPopupView.h"

#include "engine/base/Log.h"

AllianceAreaPopupView* AllianceAreaPopupView::create(const std::string& /*uid*/, int /*tileIndex*/)
{
    PENDING();
    return nullptr;
}
