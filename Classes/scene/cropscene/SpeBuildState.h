#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "model/TrainDragonInfo.h"

class CCLabelQJ;
class NineSprite;

/** The bubble over the dragon in training while it is dead: how long until it lives again. */
class SpeBuildState : public CCAniNode, public LayoutOwner
{
public:
    /** For one of the player's dragons, from 1. */
    static SpeBuildState* create(int index);
    ~SpeBuildState() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(int index);
    void onSetRecoveryTime(float unused);

    TrainDragonInfo m_dragonInfo; // as it was when the bubble appeared
    int m_revivalCd = 0;          // the whole time, in seconds
    Bound<CCLabelQJ> m_timeLabel;
    Bound<NineSprite> m_bar;
    Bound<Node> m_msgNode;
    Bound<CCLabelQJ> m_msgLabel;
    Bound<Node> m_iconNode;
    Bound<Node> m_mainNode;
    Bound<Node> m_upNode;
};
