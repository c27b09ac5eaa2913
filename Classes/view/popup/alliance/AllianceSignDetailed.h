#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class NineSprite;
class SystemLabel;

/** What the three rings of the sign-in panel count. */
class AllianceSignDetailed : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static AllianceSignDetailed* create();
    bool init() override;
    /** How many members have to sign in to fill the ring: as for the second reward. */
    static int getSignInGoal();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    Bound<SystemLabel> m_signDetailTile01, m_signDetailCount01, m_signDetailContent01, m_redSignText;
    Bound<SystemLabel> m_signDetailTile02, m_signDetailCount02, m_signDetailContent02;
    Bound<SystemLabel> m_signDetailTile03, m_signDetailCount03, m_signDetailContent03;
    Bound<NineSprite> m_touchBg;
};
