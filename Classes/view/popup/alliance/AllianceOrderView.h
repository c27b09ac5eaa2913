#pragma once

#include "view/popup/PopupBaseView.h"

/** A leader's order to a member. */
class AllianceOrderView : public PopupBaseView
{
public:
    static AllianceOrderView* create(const std::string& uid);
};
