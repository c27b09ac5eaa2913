#pragma once

#include "Ext/CCAniNode.h"

/** The ring of buttons round a building. Mode 0 is the head-up display's, 1 the city's own. */
class FunBuildBtnsView : public CCAniNode
{
public:
    static FunBuildBtnsView* create();
    void onShow(int buildKey, float scale, int mode);
    void onHide();
};
