#pragma once

#include "engine/node/Node.h"

/** Opens a zone of which only so many may be open. */
class ChooseUnlockBigTile : public Node // a popup
{
public:
    static ChooseUnlockBigTile* create(int zone);
};
