#pragma once

#include "view/popup/PopupBaseView.h"

/** The alliance's daily sign-in. */
class AllianceSignView : public PopupBaseView
{
public:
    static AllianceSignView* create(int unused);
};
