#pragma once

#include "view/popup/PopupBaseView.h"

/** What a member may do with his alliance: its settings, leaving it. */
class AllianceFunView : public PopupBaseView
{
public:
    static AllianceFunView* create();
};
