#pragma once

#include "Ext/QJSkeletonNode.h"

/** The effect on a cell of the daily activities. */
class QJDailyActiveNode : public QJSkeletonNode
{
public:
    static QJDailyActiveNode* create();
    /** Null when the files are missing. Name and state make no difference. */
    QJSkeletonAnimation* setSpineState(const std::string& name, int state, bool loop, CallAction* callback,
                                       int loopCount);

protected:
    bool keepsCallback() const override { return true; }
};
