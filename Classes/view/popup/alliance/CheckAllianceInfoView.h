#pragma once

#include "view/popup/PopupBaseView.h"

class AllianceInfo;

/** Another alliance, for players who think of joining it. */
class CheckAllianceInfoView : public PopupBaseView
{
public:
    static CheckAllianceInfoView* create(AllianceInfo* alliance);
};
