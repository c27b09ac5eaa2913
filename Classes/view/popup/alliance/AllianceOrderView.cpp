/*
 * Offers six orders for one member and sends the chosen one after a confirmation. The popup
 * receives the touches itself: the button where a touch begins also gets its end, and its event
 * leads to onClickBtn(). That stores the order and opens the dialog; on consent confirmOrderFun()
 * reads the order back, and onSendOrder() sends it for m_uid and closes the popup.
 */
#include "view/popup/alliance/AllianceOrderView.h"

#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/AllianceAdminCommands.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

AllianceOrderView* AllianceOrderView::create(const std::string& uid)
{
    return createWith<AllianceOrderView>(&AllianceOrderView::init, uid);
}

bool AllianceOrderView::init(const std::string& uid)
{
    PopupBaseView::init();
    useSheets(this, {502});
    setIsHDPanel(true);
    loadLayout(this, "AllianceOrderView");
    m_titleLabel->setString(localText("115429"));
    // Needs one entry for each order: index 0 takes "115430" and index 5 takes "115435".
    static constexpr const char* captions[] = {"115430", "115431", "115432", "115433", "115434", "115435"};
    for (int i = 0; i < orders; ++i)
        m_btnLabel[i]->setString(localText(captions[i]));
    m_uid = uid;
    touchesOnStage(this, 1, Swallow::yes);
    return true;
}

bool AllianceOrderView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .asFamily("m_btn1Label", m_btnLabel)
        .asFamily("m_btn", m_btn)
        .MEMBERS(m_titleLabel, m_touchNode);
}

ControlHandler AllianceOrderView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    // The layout counts from 1 and the orders from 0, so "onClickBtn6" sends order 5.
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickBtn1", &AllianceOrderView::onClickBtn<0>)
        .does("onClickBtn2", &AllianceOrderView::onClickBtn<1>)
        .does("onClickBtn3", &AllianceOrderView::onClickBtn<2>)
        .does("onClickBtn4", &AllianceOrderView::onClickBtn<3>)
        .does("onClickBtn5", &AllianceOrderView::onClickBtn<4>)
        .does("onClickBtn6", &AllianceOrderView::onClickBtn<5>);
}

// The popup takes all touches and hands them to its buttons.

Button* AllianceOrderView::buttonUnder(Touch* touch) const
{
    for (const auto& button : m_btn)
        if (isTouchInside(button, touch))
            return button;
    return nullptr;
}

bool AllianceOrderView::ccTouchBegan(Touch* touch, TouchEvent* event)
{
    m_pressed = buttonUnder(touch);
    if (m_pressed)
        m_pressed->ccTouchBegan(touch, event);
    // Claimed even off the buttons, since otherwise ccTouchEnded() would not follow and a tap
    // outside could not close the popup.
    return true;
}

void AllianceOrderView::ccTouchEnded(Touch* touch, TouchEvent* event)
{
    // A button that the finger has left is let go without its order.
    const CCSafeObject<Button> pressed = m_pressed;
    // Cleared before the button runs its handler; the local pointer still holds the button for
    // that call.
    m_pressed = nullptr;
    if (pressed)
        pressed->ccTouchEnded(touch, event);
    // Only the place where the touch ends counts: a press that began on a button also closes the
    // popup when it is released outside.
    if (!buttonUnder(touch) && !isTouchInside(m_touchNode, touch))
        closeSelf();
}

// Handlers

template <int order>
void AllianceOrderView::onClickBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // The dialog's callback takes no arguments, so the choice waits in the member.
    m_order = order;
    YesNoDialog::show(localText("115436"), VoidCallback::create(this, &AllianceOrderView::confirmOrderFun));
}

void AllianceOrderView::confirmOrderFun()
{
    onSendOrder(m_order);
}

void AllianceOrderView::onSendOrder(int order)
{
    GameController::callQMApi("action=alOrder_cmd_" + std::to_string(order));
    (new AllianceOrderCommand(m_uid, order))->sendAndRelease();
    closeSelf();
}
