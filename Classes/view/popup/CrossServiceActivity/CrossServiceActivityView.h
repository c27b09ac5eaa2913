#pragma once

#include "view/popup/PopupBaseView.h"

class ActivityEventObj;

/** The war between servers: its time, the player's score, and the way there and back. */
class CrossServiceActivityView : public PopupBaseView
{
public:
    static CrossServiceActivityView* create(ActivityEventObj* event);
};
