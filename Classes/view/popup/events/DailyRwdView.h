#pragma once

#include "engine/node/Node.h"

/** The player's own daily sign-in, as the content of a panel. */
class DailyRwdView : public Node
{
public:
    static DailyRwdView* create(int mode);
};
