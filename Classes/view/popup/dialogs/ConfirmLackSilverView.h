#pragma once

#include "view/popup/dialogs/ConfirmDialogView.h"

/** The same for steel, of which the forge is short. */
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
