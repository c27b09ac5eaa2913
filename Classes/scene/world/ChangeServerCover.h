#pragma once

#include "engine/node/Node.h"

/** Names the kingdom to which the map is moving, and goes by itself. */
class ChangeServerCover : public Node
{
public:
    /** Null for a kingdom that the list lacks. */
    static ChangeServerCover* create(int kingdomId);

private:
    bool init(int kingdomId);
    void onTimeOut(float seconds);
};
