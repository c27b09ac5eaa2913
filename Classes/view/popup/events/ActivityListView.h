#pragma once

#include "view/popup/PopupBaseView.h"

/** The list of events. */
class ActivityListView : public PopupBaseView
{
public:
    static ActivityListView* create();
};
