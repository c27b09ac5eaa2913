#pragma once

#include "view/popup/PopupBaseView.h"

/** The player's bookmarks of the map. */
class FavoriteList : public PopupBaseView
{
public:
    static FavoriteList* create();
};
