#pragma once

#include "view/popup/PopupBaseView.h"

class PhasedQuestInfo;

/** A phase of the quests that is ready to be completed. */
class PhaseQuestReadyCompleteView : public PopupBaseView
{
public:
    static PhaseQuestReadyCompleteView* create(PhasedQuestInfo* phase);
};
