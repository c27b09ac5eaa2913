/*
 * Asks the player to agree to a spin of the dragon's wheel and reports a yes by notification
 * instead of spinning. The mode given to create picks the text and, at the end, the setting in
 * which a tick is stored. Loading the layout binds the labels and nodes, so init can fill them
 * only afterwards. Touches turn the tick on and off or close the dialog, while the button
 * confirms.
 */
#include "view/popup/TrainDragon/UseGoldConfirmDialog.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/DragonTurntableController.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "view/popup/TrainDragon/DragonTurntableView.h"
#include "view/shapes/OnStage.h"

UseGoldConfirmDialog* UseGoldConfirmDialog::create(int mode)
{
    // The class has its own init and also takes in those of PopupBaseView, so the bare name is
    // ambiguous; the cast picks the one with an int.
    return createWith<UseGoldConfirmDialog>(
        static_cast<bool (UseGoldConfirmDialog::*)(int)>(&UseGoldConfirmDialog::init), mode);
}

bool UseGoldConfirmDialog::init(int mode)
{
    PopupBaseView::init();
    m_mode = mode;
    // Runs before the lines below because it fills the bound members through
    // onAssignCCBMemberVariable.
    loadLayout(this, "DragonTurntableConfirm");
    // Matches m_isTicked, which starts as false; from here on ccTouchEnded keeps the two in step.
    m_selectSpr->setVisible(false);
    const auto* wheel = DragonTurntableController::getInstance();
    // With two free spins left, text 180041 gets "2"; a paid spin puts the price into 180042
    // instead. Any other mode leaves the label as the layout made it.
    if (mode == freeSpin)
        m_tips1->setString(localText("180041", {std::to_string(wheel->m_restFreeTime)}));
    else if (mode == paidSpin)
        m_tips1->setString(localText("180042", {std::to_string(wheel->m_goldCost)}));
    CCCommonUtils::setButtonTitle(m_okBtn, localText("110031"));
    m_tips2->setString(localText("180088"));
    touchesOnStage(this, 1, Swallow::yes);
    return true;
}

bool UseGoldConfirmDialog::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_tips1, m_tips2, m_selectSpr, m_selectTouchNode, m_touchNode, m_okBtn);
}

ControlHandler UseGoldConfirmDialog::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onConfirmBtnClick", &UseGoldConfirmDialog::onConfirmBtnClick);
}

bool UseGoldConfirmDialog::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Takes a touch on the tick or outside the panel. One inside the panel but off the tick is
    // refused, so it cannot close the dialog.
    return isTouchInside(m_selectTouchNode, touch) || !isTouchInside(m_touchNode, touch);
}

void UseGoldConfirmDialog::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // What counts is where the finger is lifted, not where it came down: a touch that starts on
    // the tick and ends outside the panel closes the dialog. Closing this way posts no consent and
    // stores no tick.
    if (isTouchInside(m_selectTouchNode, touch))
    {
        m_isTicked = !m_isTicked;
        m_selectSpr->setVisible(m_isTicked);
    }
    else if (!isTouchInside(m_touchNode, touch))
        closeSelf();
}

/** Only a yes makes the tick count, and who ticks it for a free spin is still asked before he pays. */
void UseGoldConfirmDialog::onConfirmBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_isTicked)
    {
        // Only true is written here, so confirming without a tick leaves an earlier choice as it
        // was.
        UserDefaults::shared()->setBool(
            m_mode == freeSpin ? DragonTurntableView::dontAskWhenFree : DragonTurntableView::dontAsk, true);
        UserDefaults::shared()->flush();
    }
    // Sent with or without a tick, and after the setting is stored, so a listener that reads the
    // setting already finds the new value.
    post(DragonTurntableView::spinAgreed);
    closeSelf();
}
