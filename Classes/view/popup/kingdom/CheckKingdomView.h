#pragma once

#include "view/popup/kingdom/KingdomRulersView.h"

/** Who rules the kingdom on whose map the player is. */
class CheckKingdomView : public KingdomRulersView
{
public:
    /** The number changes nothing. */
    static CheckKingdomView* create(int serverId);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init() override;
    void getOfficersData(ValueDict* reply);

    Bound<Node> m_giftNode;
};
