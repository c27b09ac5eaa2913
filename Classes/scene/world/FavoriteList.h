#pragma once

#include "engine/node/Node.h"

/** The player's bookmarks of the map. */
class FavoriteList : public Node // a popup
{
public:
    static FavoriteList* create();
};
