#pragma once

#include "view/popup/PopupBaseView.h"

class ActivityEventObj;

/** The monsters' siege of the alliance. */
class AllianceActivityView : public PopupBaseView
{
public:
    static AllianceActivityView* create(ActivityEventObj* event);
};
