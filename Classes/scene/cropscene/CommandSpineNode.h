#pragma once

#include "engine/node/Node.h"

#include <string>

/** A commander on his drill ground, from a skeleton. Downloaded files go before those of the app. */
class CommandSpineNode : public Node
{
public:
    static CommandSpineNode* create(const std::string& skeletonName, const std::string& atlasName);

private:
    bool initWithFiles(const std::string& skeletonName, const std::string& atlasName);
    static std::string getJsonFilePath(const std::string& skeletonName);
    static std::string getAtlasFilePath(const std::string& atlasName);
};
