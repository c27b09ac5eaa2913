#include "view/popup/quests/PhaseQuestReadyCompleteView.h"

#include "engine/base/Log.h"

PhaseQuestReadyCompleteView* PhaseQuestReadyCompleteView::create(PhasedQuestInfo* /*phase*/)
{
    PENDING();
    return nullptr;
}
