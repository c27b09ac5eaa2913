#pragma once

#include "view/popup/PopupBaseView.h"

#include "engine/base/Handler.h"

/** Asks whether to pay missing steel with gold. */
class ConfirmLackSilverView : public PopupBaseView
{
public:
    static ConfirmLackSilverView* create(int amount, int gold, RefObject* target, Handler<> selector,
                                         const std::string& tipText = "", const std::string& buttonText = "");
};
