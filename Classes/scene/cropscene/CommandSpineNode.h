#pragma once

#include "engine/node/Node.h"

#include <string>

/** A figure of the city, from a skeleton. */
class CommandSpineNode : public Node
{
public:
    static CommandSpineNode* create(const std::string& skeletonName, const std::string& atlasName);
};
