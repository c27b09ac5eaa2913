#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

class CCLabelQJ;

/** What the player has won by beating the monsters that attacked his city. Any touch closes it. */
class ZombieAttackWin : public PopupBaseView, public LayoutOwner
{
public:
    static ZombieAttackWin* create();

    bool needsReading() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init() override;
    void setData();
    void closeLater(float seconds);

    Bound<CCLabelQJ> m_nameLV;
    Bound<Node> m_rewardNode;
};
