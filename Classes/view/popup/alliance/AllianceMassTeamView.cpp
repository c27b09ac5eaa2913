#include "view/popup/alliance/AllianceMassTeamView.h"

#include "engine/base/Log.h"

AllianceMassTeamView* AllianceMassTeamView::create(int /*targetIndex*/)
{
    PENDING();
    return nullptr;
}
