#pragma once

#include "view/popup/PopupBaseView.h"

class ActivityEventObj;

/** The alliance's boss: its time, and the way to it. */
class AllianceActBossView : public PopupBaseView
{
public:
    static AllianceActBossView* create(ActivityEventObj* event);
};
