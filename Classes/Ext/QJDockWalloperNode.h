#pragma once

#include "Ext/QJSkeletonNode.h"

/** A worker who walks between the harbour and its storehouse, except while a reward waits there. */
class QJDockWalloperNode : public QJSkeletonNode
{
public:
    /** Null when the skeleton's files are missing. */
    static QJDockWalloperNode* create();
    bool init() override;

    void startLoop(RefObject* object);
    /** What he does: 0 and 1 on the way there, 2 at work, 3 and 4 on the way back. */
    void setDockWalloperState(int state);
    /** Takes what he does as a boxed number. */
    void setDockWalloperState(RefObject* object);

private:
    int m_state = 0;
    bool m_looping = false;
};
