/*
 * Shows one figure as a name and a value, and follows a finger pressed on it. A press on m_bg1
 * starts a short timer for showTip; lifting the finger or dragging it away goes through endPress,
 * which stops the timer and has the delegate hide its tip.
 */
#include "view/popup/lord/RoleCell.h"

#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "engine/input/Touch.h"
#include "view/shapes/OnStage.h"

RoleCell* RoleCell::create(const std::string& name, const std::string& value, int bgType)
{
    return createWith<RoleCell>(&RoleCell::init, name, value, bgType);
}

bool RoleCell::init(const std::string& name, const std::string& value, int bgType)
{
    CCBLoadFile("RoleCell", this, this);
    m_nameTxt->setString(name);
    m_nameTxt->setMaxScaleXByWidth(LocalController::shared()->getLanguageFileName() == "en" ? 400 : 310);
    m_valueTxt->setString(value);
    // RoleInfoView passes 0 and 1 in turn, which stripes the list.
    m_bg1->setVisible(bgType != 0);
    m_bg2->setVisible(false);
    // Not swallowed, so the list around the row can still scroll with the same finger.
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool RoleCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_nameTxt, m_valueTxt, m_bg1, m_bg2);
}

bool RoleCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    if (isTouchInside(m_bg1, touch))
    {
        m_isTouching = true;
        scheduleOnce(&RoleCell::showTip, 0.1f);
        m_touchStartY = static_cast<int>(touch->getLocation().y);
    }
    // Touches beside the row are taken too; m_isTouching tells them apart in ccTouchMoved.
    return true;
}

void RoleCell::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    constexpr int dragDistance = 20;
    // From 300, a move to 320 still counts as resting, while 321 ends the press.
    const int moved = std::abs(static_cast<int>(touch->getLocation().y) - m_touchStartY);
    if (m_isTouching && (!isTouchInside(m_bg1, touch) || moved > dragDistance))
        endPress();
}

void RoleCell::ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/)
{
    endPress();
}

void RoleCell::endPress()
{
    unschedule(&RoleCell::showTip);
    if (m_delegate)
        m_delegate->hideTipNode();
    m_isTouching = false;
}

/** The figures speak for themselves so far. */
void RoleCell::showTip(float /*seconds*/) {}
