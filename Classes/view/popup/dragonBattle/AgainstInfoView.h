/*
 * Declares a popup about the opposing alliance that is its own layout owner and touch delegate:
 * the layout fills the Bound members by name, init() writes the texts into them, and the touch
 * methods decide when it closes.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class CCLabelQJ;
class ValueDict;

/** The alliance that the player's alliance meets in the dragon battle. */
class AgainstInfoView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static AgainstInfoView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    /* Claims each touch, wherever it begins, because ccTouchEnded() is called just for claimed
       touches and has to see those outside the click area. */
    bool ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/) override { return true; }
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init() override;
    void showEnemy(const ValueDict* enemy);

    Bound<CCLabelQJ> m_infoTxt;
    Bound<CCLabelQJ> m_timeTxt;
    Bound<CCLabelQJ> m_allianceNameTxt;
    Bound<CCLabelQJ> m_leaderTxt;
    Bound<CCLabelQJ> m_powerTxt;
    Bound<CCLabelQJ> m_rankTxt;
    Bound<CCLabelQJ> m_kingdomTxt;
    Bound<CCLabelQJ> m_memberTxt;
    Bound<CCLabelQJ> m_winTxt;
    Bound<Node> m_flagNode;
    Bound<Node> m_clickArea;
    Bound<Node> m_titleNode;
};
