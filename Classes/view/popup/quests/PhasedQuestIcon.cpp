#include "view/popup/quests/PhasedQuestIcon.h"

#include "engine/base/Log.h"

PhasedQuestIcon* PhasedQuestIcon::create()
{
    PENDING();
    return nullptr;
}
