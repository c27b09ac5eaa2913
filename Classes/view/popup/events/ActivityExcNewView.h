#pragma once

#include "view/popup/PopupBaseView.h"

class ActivityEventObj;

/** The levels of an exchange event. */
class ActivityExcNewView : public PopupBaseView
{
public:
    static ActivityExcNewView* create(ActivityEventObj* event);
};
