/*
 * Defines the display's button handlers, apart from some for mail, together with the methods that
 * open views from code and a few that show or refresh parts of the display. Each body runs
 * PENDING() and returns nothing. None of them reads its arguments or a field, and none calls
 * another, so they share no state and need no order among themselves.
 */
#include "view/popup/UIComponent.h"

void UIComponent::showCloseBtn(bool /*show*/)
{
    PENDING();
}

// The argument is an int and not an enum, so a value such as 3 compiles as well as the three that
// the header describes.
void UIComponent::showEquipOrBagBtn(int /*which*/)
{
    PENDING();
}

void UIComponent::showCountryIcon(bool /*show*/)
{
    PENDING();
}

void UIComponent::updateActivityEvent(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::loadMailResource()
{
    PENDING();
}

void UIComponent::updateHelpData(RefObject* /*object*/)
{
    PENDING();
}

// Needs no sender or event, so code can call it without a control. It and onQuestBtnClick are
// separate entries, and neither calls the other.
void UIComponent::showQuest()
{
    PENDING();
}

void UIComponent::showRoleInfo()
{
    PENDING();
}

// Stands beside onGoldBuyBtnClick in the same way: a change to one does not reach the other.
void UIComponent::showGoldBuyPanel()
{
    PENDING();
}

void UIComponent::showMovetoView()
{
    PENDING();
}

void UIComponent::showAllianceHelp()
{
    PENDING();
}

void UIComponent::onOKGotoBuild()
{
    PENDING();
}

// The names of sender and event are commented out here and in the handlers below. The types must
// stay to match the declaration, while unnamed parameters cause no warning about being unused.
void UIComponent::onAchievementClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onLoginRewardBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onShowCountryView(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onGeneralGambleClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onGCMRewardClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onGoldBuyBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onWorldFindClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onPopupReturnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

// Separate from onPopupReturnClick and onCloseNodeClick; none of the three passes its click on to
// another.
void UIComponent::onCloseBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onEquipBagBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onEquipCrtBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onActivityClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onVipBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onFaceClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onStatusClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onCloseNodeClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onLongJingBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

// The capital at the start has to match the header, or the definition would belong to no declared
// method.
void UIComponent::OnHomeBackBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onWorldBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onAllianceBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onRoleBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onMailBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onQuestBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onStoreBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onConfigSetBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onChatBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onClickTarget(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onRechargeBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onPanicBuyingBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}
