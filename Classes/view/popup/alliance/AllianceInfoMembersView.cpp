#include "view/popup/alliance/AllianceInfoMembersView.h"

#include "engine/base/Log.h"
#include "model/AllianceInfoMember.h"

AllianceInfoMembersView* AllianceInfoMembersView::create(const std::string& /*allianceId*/,
                                                         bool /*otherAlliance*/, int /*mode*/)
{
    PENDING();
    return nullptr;
}

bool AllianceInfoMembersView::compareMember2(const AllianceInfoMember& one, const AllianceInfoMember& other)
{
    return one.getOnline() != other.getOnline() ? one.getOnline() : one.getPower() > other.getPower();
}
