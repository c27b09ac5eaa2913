#pragma once

#include "view/popup/PopupBaseView.h"

/** The king gives a player an office. */
class KingdomAppointView : public PopupBaseView
{
public:
    static KingdomAppointView* create(const std::string& uid, const std::string& name);
};
