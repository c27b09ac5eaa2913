#pragma once

#include "view/popup/PopupBaseView.h"

/** Offers to move the city to the alliance. */
class AllianceMoveCityConfirmView : public PopupBaseView
{
public:
    static AllianceMoveCityConfirmView* create();
};
