#include "view/popup/alliance/AllianceInfoMembersView.h"

#include "engine/base/Log.h"

AllianceInfoMembersView* AllianceInfoMembersView::create(const std::string& /*allianceId*/,
                                                         bool /*otherAlliance*/, int /*mode*/)
{
    PENDING();
    return nullptr;
}
