#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/node/Node.h"

class CCLabelQJ;

/** How stamina comes back, and when the next of it does. Its owner keeps it up to date. */
class ClickTipView : public Node
{
public:
    static ClickTipView* create();
    void update(float seconds) override;
    bool init() override;

private:
    CCSafeObject<CCLabelQJ> m_ruleLabel;
    CCSafeObject<CCLabelQJ> m_timeLabel;
};
