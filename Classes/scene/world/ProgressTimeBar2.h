#pragma once

#include "engine/node/Node.h"

#include <string>

/** A countdown over the map. */
class ProgressTimeBar2 : public Node
{
public:
    static ProgressTimeBar2* create(float seconds, const std::string& name);
};
