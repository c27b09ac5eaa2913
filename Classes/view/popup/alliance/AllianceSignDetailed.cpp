/*
 * Explains the three rings of the sign-in panel in a popup that closes on a touch outside its
 * background. The texts are set once in init and do not follow later changes. getSignInGoal is
 * static, so the goal can be had without opening the popup.
 */
#include "view/popup/alliance/AllianceSignDetailed.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "engine/draw/NineSprite.h"
#include "engine/text/SystemLabel.h"
#include "model/AllianceInfo.h"
#include "view/shapes/OnStage.h"

AllianceSignDetailed* AllianceSignDetailed::create()
{
    return createWith<AllianceSignDetailed>(&AllianceSignDetailed::init);
}

/** Without the base's own: nothing behind it is dimmed. */
bool AllianceSignDetailed::init()
{
    // Binds the labels that the lines below write to, so it has to come first.
    loadLayout(this, "AllianceSignDetailed");
    const auto show = [](Bound<SystemLabel>& label, const std::string& text) { label->setString(text); };
    show(m_signDetailTile01, localText("5000101"));
    // Members signed in against the goal: 12 of 30 shows as "12/30". The other two rings get an
    // empty count below, which also clears whatever text the layout has there.
    show(m_signDetailCount01, CCCommonUtils::format("%d/%d", AllianceInfo::own().signcount, getSignInGoal()));
    show(m_signDetailContent01, localText("5000106"));
    show(m_redSignText, localText("77000031"));
    show(m_signDetailTile02, localText("5000102"));
    show(m_signDetailCount02, "");
    show(m_signDetailContent02, localText("5000107"));
    show(m_signDetailTile03, localText("5000103"));
    show(m_signDetailCount03, "");
    show(m_signDetailContent03, localText("5000108"));
    touchesOnStage(this, 1, Swallow::yes);
    return true;
}

int AllianceSignDetailed::getSignInGoal()
{
    // Without reward data the goal is 1 and not 0, which keeps it usable as a divisor.
    const ValueDict* rewards = AllianceInfo::own().signrewards;
    return rewards ? rewards->getInt("k2") : 1;
}

bool AllianceSignDetailed::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_signDetailTile01, m_signDetailCount01, m_signDetailContent01, m_redSignText,
                 m_signDetailTile02, m_signDetailCount02, m_signDetailContent02, m_signDetailTile03,
                 m_signDetailCount03, m_signDetailContent03, m_touchBg);
}

bool AllianceSignDetailed::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The touch is claimed in both cases: together with Swallow::yes this keeps the touch that
    // closes the popup from also pressing something behind it.
    if (!isTouchInside(m_touchBg, touch))
        closeSelf();
    return true;
}
