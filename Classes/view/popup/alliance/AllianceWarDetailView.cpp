#include "view/popup/alliance/AllianceWarDetailView.h"

#include "engine/base/Log.h"

AllianceWarDetailView* AllianceWarDetailView::create(AllianceTeamInfo* /*team*/)
{
    PENDING();
    return nullptr;
}
