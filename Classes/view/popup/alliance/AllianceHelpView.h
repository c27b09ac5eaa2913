#pragma once

#include "view/popup/PopupBaseView.h"

/** The help that members ask for. */
class AllianceHelpView : public PopupBaseView
{
public:
    static AllianceHelpView* create();
};
