#pragma once

#include "engine/node/Node.h"

/** The ring of a special building. */
class SpeBuildBtnsView : public Node // with timelines
{
public:
    static SpeBuildBtnsView* create();
    void onShow(int id, int mode);
    void onHide();
};
