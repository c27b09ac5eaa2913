/*
 * Shows the current tutorial goal as a text, a count and a bar, and leads to it on a tap. The
 * numbers live in TargetGuideDianceController: a timer asks it every second to update them, and
 * its notices make this view redraw the count or the whole goal. Both the touch and its end have
 * to lie in m_touchNode.
 */
#include "view/guide/TargetGuideDianceView.h"

#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/TargetGuideDianceController.h"
#include "engine/draw/NineSprite.h"
#include "view/guiExt/ButtonLightEffect.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

TargetGuideDianceView* TargetGuideDianceView::create()
{
    return createWith<TargetGuideDianceView>(&TargetGuideDianceView::init);
}

bool TargetGuideDianceView::init()
{
    loadSheets({1000, 1001, 2000}); // the display goes on using them
    CCBLoadFile("TargetGuidianceview", this, this);
    schedule(&TargetGuideDianceView::onTime, 1);
    const Size size = m_lightNode->getContentSize();
    ButtonLightEffect* light = ButtonLightEffect::create(size, {255, 255, 255}, false, 1.2f, 0);
    light->setPosition(size.width / 2, size.height / 2);
    m_lightNode->addChild(light);
    light->playEffect();
    touchesOnStage(this, -97, Swallow::yes);
    observeOnStage(this, TargetGuideDianceController::updateTargetNum, &TargetGuideDianceView::updateNum);
    observeOnStage(this, TargetGuideDianceController::reloadTarget, &TargetGuideDianceView::reload);
    return true;
}

bool TargetGuideDianceView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_mainNode, m_touchNode, m_decTxt, m_numTxt, m_btnTxt, m_progBar, m_btn, m_lightNode);
}

void TargetGuideDianceView::onTime(float /*unused*/)
{
    TargetGuideDianceController::getInstance()->updateNum();
}

void TargetGuideDianceView::updateNum(RefObject* /*unused*/)
{
    auto* goal = TargetGuideDianceController::getInstance();
    // A need of 0 would be divided by below. The 1 is written back to the controller, as is the
    // limited count: 12 of 10 becomes 10 of 10 there too.
    if (goal->m_needNum == 0)
        goal->m_needNum = 1;
    if (goal->m_curNum > goal->m_needNum)
    {
        goal->m_curNum = goal->m_needNum;
        // The flag is not cleared again in this view, so the timeline starts once at most.
        if (!m_isFadeIn)
            playTimeline("FadeIn");
        m_isFadeIn = true;
    }
    m_numTxt->setString(std::to_string(goal->m_curNum) + "/" + std::to_string(goal->m_needNum));
    // The division is done in floats, so 3 of 4 scales the bar to 0.75.
    m_progBar->setScaleX(
        std::min(1.f, static_cast<float>(goal->m_curNum) / static_cast<float>(goal->m_needNum)));
}

void TargetGuideDianceView::reload(RefObject* /*unused*/)
{
    const auto* goal = TargetGuideDianceController::getInstance();
    m_decTxt->setString(localText(goal->m_tarTxt));
    for (const auto& [kind, text] :
         {std::pair("resources", "7100354"), {"build", "7100355"}, {"arms", "7100356"}})
    {
        // A type that is not in the list leaves the button's text as it was.
        if (goal->m_tarType == kind)
            m_btnTxt->setString(localText(text));
    }
    // Called directly, so that the new goal's count shows at once and not only after the next
    // notice.
    updateNum(nullptr);
}

bool TargetGuideDianceView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // A tap counts only while the display exists and shows the goal, and no popup is open.
    // Otherwise it is left to others.
    UIComponent* display = UIComponent::getInstance();
    return display && display->isVisibleTargetGuideNode() && isVisible() &&
           !PopupViewController::getInstance()->getCurrentPopupView() && isTouchInside(m_touchNode, touch);
}

void TargetGuideDianceView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // Checked again on lifting, so sliding the finger off the bar cancels the tap.
    if (isTouchInside(m_touchNode, touch))
        TargetGuideDianceController::getInstance()->onGoToTarget();
}
