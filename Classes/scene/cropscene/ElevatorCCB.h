#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"

class CCLabelQJ;
class Sprite;

/** The lift in the port that brings a reward from time to time. */
class ElevatorCCB : public CCAniNode, public LayoutOwner
{
public:
    enum ElevatorState
    {
        none = 0,
        arriving = 1,
        waiting = 2, // for the player to take the reward
        leaving = 3,
        countingDown = 4,
        withoutReward = 5
    };

    static ElevatorCCB* create();
    virtual bool initElevatorCCB();
    void setState(int state);
    void onClickThis(float unused = 0);
    void onClickRecBtn(RefObject* sender, unsigned event);
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    void checkLeftTime();
    void updateLeftTime(float unused);
    void newTimeRewardEnd(RefObject* unused);
    void addSpeBuildState();
    void removeSpeBuildState();
    void onClickElevator(RefObject* sender, unsigned event);

    Bound<Node> m_upEffectNode; // holds the reward's button
    Bound<Node> m_textNode;
    Bound<CCLabelQJ> m_timeEventlabel;
    Bound<Sprite> m_spr;
    int m_state = none;
};
