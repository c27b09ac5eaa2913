#pragma once

#include "view/popup/PopupBaseView.h"

class AllianceTeamInfo;

/** One rally, and who takes part in it. */
class AllianceWarDetailView : public PopupBaseView
{
public:
    static AllianceWarDetailView* create(AllianceTeamInfo* team);
};
