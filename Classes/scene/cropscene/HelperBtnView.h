#pragma once

#include "engine/node/Node.h"

/** The ring of what the helper found to do for nothing. */
class HelperBtnView : public Node // with timelines
{
public:
    static HelperBtnView* create();
    void onShow();
    void onHide();
    int getFreeNum();
    void updateHasFree();
    static inline bool m_bGuideHelper = false;
};
