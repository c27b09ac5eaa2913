#pragma once

#include "view/popup/PopupBaseView.h"

/** Chooses the place for a fortress. */
class AllianceAreaPopupView : public PopupBaseView
{
public:
    static AllianceAreaPopupView* create(const std::string& uid, int tileIndex);
};
