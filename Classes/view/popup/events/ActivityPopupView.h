#pragma once

#include "view/popup/PopupBaseView.h"

/** Advertises one event. */
class ActivityPopupView : public PopupBaseView
{
public:
    static ActivityPopupView* create(const std::string& eventId);
};
