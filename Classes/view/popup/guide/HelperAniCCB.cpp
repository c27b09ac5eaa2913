/*
 * Plays the helper's way out after the first touch. ccTouchBegan() starts the fade and a timer of
 * one second, aniEnd() then moves the whole popup for another second, and moveEnd() removes the
 * popups and refreshes the helper in the display.
 */
#include "view/popup/guide/HelperAniCCB.h"

#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/Sprite.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/OnStage.h"

HelperAniCCB* HelperAniCCB::create()
{
    return createWith<HelperAniCCB>(&HelperAniCCB::init);
}

bool HelperAniCCB::init()
{
    PopupBaseView::init();
    setModelLayerOpacity(0);
    loadLayout(this, "HelperAniCCB");
    m_contentText->setString(localText("122011"));
    // Touches that the popup claims go no further, so nothing below it reacts while he is on his
    // way.
    touchesOnStage(this, -99, Swallow::yes);
    return true;
}

bool HelperAniCCB::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_contentText, m_helperItemBg);
}

bool HelperAniCCB::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Later touches are still claimed, but they start neither the timeline nor the timer again.
    if (m_touchCount > 0)
        return true;
    playTimeline("FadeOut");
    scheduleOnce(&HelperAniCCB::aniEnd, 1);
    ++m_touchCount;
    return true;
}

void HelperAniCCB::aniEnd(float /*unused*/)
{
    UIComponent* display = UIComponent::getInstance();
    // The sprite's origin as a world point. The target is one too, so their difference is the way
    // to go: from (100, 50) to (300, 20) the popup moves by (200, -30).
    const Point start = m_helperItemBg->convertToWorldSpace({});
    const Point end = display ? display->getHelperItemPosWorld() : start;
    runAction(
        Sequence::create(MoveBy::create(1, end - start), VoidCallback::create(this, &HelperAniCCB::moveEnd)));
}

void HelperAniCCB::moveEnd()
{
    // May end this popup, so the lines after it use none of its members.
    PopupViewController::getInstance()->removeAllPopupView();
    UIComponent* display = UIComponent::getInstance();
    if (!display)
        return;
    display->setHelperFristGuide(false);
    display->updateHelper();
    display->updateHelperNum();
}
