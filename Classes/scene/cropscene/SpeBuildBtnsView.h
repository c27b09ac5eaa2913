#pragma once

#include "Ext/CCAniNode.h"

/** The ring of a special building. */
class SpeBuildBtnsView : public CCAniNode
{
public:
    static SpeBuildBtnsView* create();
    void onShow(int id, int mode);
    void onHide();
};
