#pragma once

#include "Ext/CCAniNode.h"

/** The ring of a special building. */
class SpeBuildBtnsView : public CCAniNode
{
public:
    static SpeBuildBtnsView* create();
    void onShow(int id, int mode);
    void onHide();
    /** -1 when it shows none. */
    int getBuildId();
};
