/*
 * Shows a popup that names the player's alliance and whose content is built shortly after it
 * opens. init takes the window's size and schedules show, which loads the sheets and the layout
 * and fills in the texts. The button closes all popups and then posts AllianceManager::addShip.
 */
#include "view/popup/alliance/AllianceJoinPushPopupView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "model/AllianceInfo.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Sheets.h"

AllianceJoinPushPopupView* AllianceJoinPushPopupView::create()
{
    return createWith<AllianceJoinPushPopupView>(&AllianceJoinPushPopupView::init);
}

bool AllianceJoinPushPopupView::init()
{
    PopupBaseView::init();
    setContentSize(Director::shared()->getWinSize());
    scheduleOnce(&AllianceJoinPushPopupView::show, 0.02f);
    return true;
}

void AllianceJoinPushPopupView::show(float /*seconds*/)
{
    // Static, so that the clean function can read it without a capture long after show has
    // returned.
    static constexpr int generalSheets[] = {1, 3};
    for (const int sheet : generalSheets)
        CCLoadSprite::doResourceByGeneralIndex(sheet, true);
    loadSheets({1007, 7});
    setCleanFunction(
        []
        {
            CCLoadSprite::doResourceByCommonIndex(1007, false);
            for (const int sheet : generalSheets)
                CCLoadSprite::doResourceByGeneralIndex(sheet, false);
        });
    // The bound members are set here, so the button and the labels cannot be used before this
    // line.
    loadLayout(this, "HouseJionDialog");
    setModelLayerPosition(getAnchorPointInPoints() -
                          getPosition()); // the dimmed ground still covers the window
    CCCommonUtils::setButtonTitle(m_btnOk, localText("110031"));
    m_descTxt->setString(textWithNames("115024", {plainLine(AllianceInfo::own().name)}));
    m_titleTxt->setString(localText("7100188"));
    // Lower numbers are asked first for a touch, so the button comes before whatever has a higher
    // one.
    m_btnOk->setTouchPriority(-100);
}

bool AllianceJoinPushPopupView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_btnOk, m_descTxt, m_titleNode, m_titleTxt);
}

ControlHandler AllianceJoinPushPopupView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("keyPressedBtnOk", &AllianceJoinPushPopupView::keyPressedBtnOk);
}

void AllianceJoinPushPopupView::keyPressedBtnOk(RefObject* /*sender*/, unsigned /*event*/)
{
    // This takes the popup itself down too, and the line after it uses no member.
    PopupViewController::getInstance()->removeAllPopupView();
    post(AllianceManager::addShip);
}
