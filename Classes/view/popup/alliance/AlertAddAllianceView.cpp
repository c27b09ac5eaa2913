/*
 * Shows three texts and a join button, and closes at a touch on the button or beside the panel.
 * ccTouchBegan() takes every touch, so the decision falls in ccTouchEnded(). Either way out leads
 * through onExit(), which tells the listeners.
 */
#include "view/popup/alliance/AlertAddAllianceView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "controller/SoundController.h"
#include "engine/control/Button.h"
#include "engine/text/BitmapLabel.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

AlertAddAllianceView* AlertAddAllianceView::create()
{
    return createWith<AlertAddAllianceView>(&AlertAddAllianceView::init);
}

bool AlertAddAllianceView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadSheets({7});
    CCLoadSprite::doResourceByGeneralIndex(1, true);
    // The counterpart of the call above, with the same index; change both together.
    setCleanFunction([] { CCLoadSprite::doResourceByGeneralIndex(1, false); });
    loadLayout(this, "AlertAddAllianceView");
    CCCommonUtils::setButtonTitle(m_btnJoin, localText("102507"));
    m_txt1->setString(localText("115168"));
    m_txt2->setString(localText("115169", {"200"}));
    m_txt3->setString(localText("115170"));
    // As touches are swallowed and ccTouchBegan() accepts each one, the views behind get none
    // while this is open.
    touchesOnStage(this, -80, Swallow::yes);
    return true;
}

bool AlertAddAllianceView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_btnJoin, m_txt1, m_txt2, m_txt3, m_clickNode);
}

void AlertAddAllianceView::onExit()
{
    PopupBaseView::onExit();
    // Carries no argument, so a listener can't tell from it whether the button was touched.
    post(AllianceManager::viewClosed);
}

bool AlertAddAllianceView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

void AlertAddAllianceView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    const bool isOnButton = isTouchInside(m_btnJoin, touch);
    if (isOnButton)
        SoundController::sharedSound()->playEffects("ui_confirm");
    // A touch that ends inside the panel but off the button leaves it open.
    if (isOnButton || !isTouchInside(m_clickNode, touch))
        closeSelf();
}
