/*
 * Shows the egg as an icon, lights it up once the server clock reaches the shared fetch time, and
 * opens the countdown popup on a tap. The tick waits for that moment, adds the light once and then
 * stops. A tap is taken only while no popup is open, and the popup follows after a short delay.
 */
#include "view/popup/dragons/DragonGetTips.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/guiExt/ButtonLightEffect.h"
#include "view/popup/dragons/DragonGetCdPopView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

namespace
{
// The middle in the node's own coordinates, as a child added to it needs.
Point middleOf(const Node* node)
{
    const Size& size = node->getContentSize();
    return {size.width / 2, size.height / 2};
}
} // namespace

DragonGetTips* DragonGetTips::create()
{
    return createWith<DragonGetTips>(&DragonGetTips::init);
}

bool DragonGetTips::init()
{
    useSheets(this, {1006});
    loadLayout(this, "Get_DragonEggIcon");
    addEffect("longdan");
    m_tip->setString(localText("7100177"));
    touchesOnStage(this, 1, Swallow::yes);
    tickOnStage(this, &DragonGetTips::onEnterFrame);
    return true;
}

bool DragonGetTips::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_tip, m_touchNode, m_textBg);
}

void DragonGetTips::addEffect(const char* layout)
{
    Node* effect = CCBLoadFile(layout, nullptr, nullptr);
    if (!effect)
        return;
    effect->setPosition(middleOf(m_touchNode));
    // The first effect gets z-order 0 and the next -1. A layout that fails to load uses up no
    // number.
    m_touchNode->addChild(effect, m_nextZ--);
}

void DragonGetTips::onEnterFrame(float /*seconds*/)
{
    if (!m_isReady && serverTime() < GlobalData::shared()->dragonEggFetchTime)
        return;
    unschedule(&DragonGetTips::onEnterFrame);
    // If the ticking starts again after the egg was ready, it ends here without adding the effects
    // twice.
    if (m_isReady)
        return;
    m_isReady = true;
    addEffect("DragonGet");
    ButtonLightEffect* light =
        ButtonLightEffect::create(m_textBg->getContentSize(), {255, 255, 255}, true, 2, 0);
    light->setPosition(middleOf(m_textBg));
    m_textBg->addChild(light);
}

// Tapping it

bool DragonGetTips::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // A popup gets its touches also where the egg lies below it.
    return isVisibleInTree() && !PopupViewController::getInstance()->getCurrentPopupView() &&
           isTouchInside(m_touchNode, touch);
}

void DragonGetTips::ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // A popup may have opened since the touch began.
    if (PopupViewController::getInstance()->getCurrentPopupView())
        return;
    CCCommonUtils::runTouchNodeScale(m_touchNode);
    // The delay leaves time to see the icon react before the popup comes up.
    scheduleOnce(&DragonGetTips::showDragonCdView, 0.15f);
}

void DragonGetTips::showDragonCdView(float /*delay*/)
{
    openPopup(DragonGetCdPopView::create());
}
