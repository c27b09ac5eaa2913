#pragma once

#include "view/popup/PopupBaseView.h"

/** The player's suggestions. */
class SuggestionView : public PopupBaseView
{
public:
    static SuggestionView* create();
};
