#pragma once

#include "engine/node/Node.h"

#include <string>

/** Training under way. */
class MakingSoldierView : public Node // a popup
{
public:
    static MakingSoldierView* create(const std::string& armyId, int qid, int buildKey);
};
