#pragma once

#include "view/popup/dialogs/ConfirmDialogView.h"

/** Asks whether to pay with gold for the steel that the forge lacks. */
class ConfirmLackSilverView : public ConfirmDialogView
{
public:
    static ConfirmLackSilverView* create(int amount, int gold, RefObject* target, Handler<> selector,
                                         const std::string& tipText = "", const std::string& buttonText = "");

private:
    bool init(int amount, int gold, RefObject* target, Handler<> selector, const std::string& tipText,
              const std::string& buttonText);
    const char* firstCollectStep() const override { return "3400222"; }
};
