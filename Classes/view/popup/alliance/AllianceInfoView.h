#pragma once

#include "view/popup/PopupBaseView.h"

class AllianceInfo;

/** An alliance: its members, functions and events. */
class AllianceInfoView : public PopupBaseView
{
public:
    static AllianceInfoView* create(AllianceInfo* alliance);
};
