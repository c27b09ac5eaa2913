#pragma once

#include "view/popup/PopupBaseView.h"

/** Looks for players and alliances by name. */
class SearchView : public PopupBaseView
{
public:
    static SearchView* create();
};
