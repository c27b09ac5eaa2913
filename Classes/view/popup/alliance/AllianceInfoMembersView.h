#pragma once

#include "view/popup/PopupBaseView.h"

#include <string>

class AllianceInfoMember;

/** An alliance's members by rank. */
class AllianceInfoMembersView : public PopupBaseView
{
public:
    /** Mode 1 picks a member to invite to a tile. */
    static AllianceInfoMembersView* create(const std::string& allianceId, bool otherAlliance, int mode);
    /** Those who are online first, then the more powerful. */
    static bool compareMember2(const AllianceInfoMember& one, const AllianceInfoMember& other);
};
