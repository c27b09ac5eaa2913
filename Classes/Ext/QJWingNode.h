#pragma once

#include "Ext/QJSkeletonNode.h"

/** A portal on the world map, always the same. */
class QJWingNode : public QJSkeletonNode
{
public:
    static QJWingNode* create();
    /** Null when the files are missing. Name, state and direction make no difference. */
    QJSkeletonAnimation* setSpineState(const std::string& name, int state, int direction, bool loop,
                                       CallAction* callback, int loopCount);
};
