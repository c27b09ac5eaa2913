#pragma once

#include "Ext/CCAniNode.h"

/** The ring of what the helper found to do for nothing. */
class HelperBtnView : public CCAniNode
{
public:
    static HelperBtnView* create();
    void onShow();
    void onHide();
    int getFreeNum();
    void updateHasFree();
    static inline bool m_bGuideHelper = false;
};
