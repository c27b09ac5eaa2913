#pragma once

#include "view/popup/PopupBaseView.h"

/** Finds a moderator to write to. */
class MODContactView : public PopupBaseView
{
public:
    static MODContactView* create();
};
