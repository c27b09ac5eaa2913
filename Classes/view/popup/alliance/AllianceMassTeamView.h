#pragma once

#include "view/popup/PopupBaseView.h"

/** Sets up a rally. */
class AllianceMassTeamView : public PopupBaseView
{
public:
    static AllianceMassTeamView* create(int targetIndex);
};
