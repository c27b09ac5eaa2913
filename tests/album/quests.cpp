/*
 * Shows a quest in its states waiting, reached and done. The state is written to the controller's
 * own object and stays there after the page, so each page sets the one it needs.
 */
#include "album/Album.h"

#include "controller/PhasedQuestController.h"
#include "model/PhasedQuestInfo.h"
#include "view/popup/quests/PhaseQuestCompleteView.h"
#include "view/popup/quests/PhaseQuestReadyCompleteView.h"
#include "view/popup/quests/PhasedQuestIcon.h"

namespace
{
PhasedQuestInfo* phase(int state)
{
    PhasedQuestInfo* info = PhasedQuestController::getInstance()->getPhasedQuestInfoById("8200001");
    // The quest may be absent; then null is handed on to the caller.
    if (info)
        info->state = state;
    return info;
}

const Album::Pages pages = {
    {"PhaseQuestReadyCompleteView waiting",
     [](Album& a) { a.open<PhaseQuestReadyCompleteView>(phase(PhasedQuestInfo::waiting)); }},
    {"PhaseQuestReadyCompleteView",
     [](Album& a) { a.open<PhaseQuestReadyCompleteView>(phase(PhasedQuestInfo::reached)); }},
    {"PhaseQuestCompleteView",
     [](Album& a) { a.open<PhaseQuestCompleteView>(phase(PhasedQuestInfo::done)); }},
    {"PhasedQuestIcon",
     [](Album& a)
     {
         auto* icon = a.open<PhasedQuestIcon>();
         // The icon is opened empty and gets its quest only now, so this call cannot be left out.
         icon->questStatusUpdate(phase(PhasedQuestInfo::waiting));
         icon->setPosition(320, 568);
     }},
};

const Album::Chapter chapter("quests", pages);
} // namespace
