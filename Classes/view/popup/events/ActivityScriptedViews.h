#pragma once

#include "view/popup/PopupBaseView.h"

class ActivityEventObj;

// Panels that the script pack draws for an event. There is none without the pack, whose download then begins.

class ActivityDetailView : public PopupBaseView
{
public:
    static ActivityDetailView* create(ActivityEventObj* event);
};

/** What the event gives; the scripts open it. */
class ActivityRwdView : public PopupBaseView
{
public:
    static ActivityRwdView* create(ActivityEventObj* event);
    /** Null when no such event is listed. */
    static ActivityRwdView* createByActId(const std::string& id);
};
