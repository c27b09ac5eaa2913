#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"

class ActivityEventObj;
class CCLabelQJ;
class Sprite;

/** The war between servers on the display, while the player is at it. */
class CSAWorldBtn : public CCAniNode, public LayoutOwner
{
public:
    static CSAWorldBtn* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    enum State
    {
        rewarded = 2, // a target waits to be claimed
        idle = 3
    };

    bool init() override;
    void updateTime(float seconds);
    void showProtection();
    int currentState() const;
    void updateState(int state);

    CCSafeObject<ActivityEventObj> m_ckfEvent; // none without a war
    int m_state = idle;
    CCSafeObject<Node> m_particleHolder;
    Bound<Sprite> m_icon;
    Bound<CCLabelQJ> m_timeTxt;
    Bound<Node> m_pNode;
    Bound<CCLabelQJ> m_pTipTxt;
};
