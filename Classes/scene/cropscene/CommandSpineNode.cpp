#include "scene/cropscene/CommandSpineNode.h"

#include "engine/base/Log.h"

CommandSpineNode* CommandSpineNode::create(const std::string& /*skeletonName*/,
                                           const std::string& /*atlasName*/)
{
    PENDING();
    return nullptr;
}
