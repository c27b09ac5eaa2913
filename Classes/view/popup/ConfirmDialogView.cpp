/*
 * Answers each call with PENDING and an empty result. The arguments of create, from the amounts to
 * the selector, are not stored, and it returns null. The layout, touch and button methods leave
 * the dialog's fields as they are.
 */
#include "view/popup/ConfirmDialogView.h"

#include "Ext/GUI/CCLabelQJ.h"
#include "engine/base/Log.h"
#include "engine/control/Button.h"

ConfirmDialogView* ConfirmDialogView::create(int /*food*/, int /*wood*/, int /*iron*/, int /*stone*/,
                                             int /*money*/, int /*gold*/, RefObject* /*target*/,
                                             Handler<> /*selector*/, const std::string& /*tipText*/,
                                             const std::string& /*buttonText*/)
{
    PENDING();
    // For a pointer the empty braces mean null, so a caller must not use the result unchecked.
    return {};
}

bool ConfirmDialogView::init()
{
    PENDING();
    // Empty braces are false for a bool, so init reports failure.
    return {};
}

bool ConfirmDialogView::onAssignCCBMemberVariable(RefObject* /*target*/, const char* /*name*/, Node* /*node*/)
{
    PENDING();
    return {};
}

ControlHandler ConfirmDialogView::onResolveCCBCCControlSelector(RefObject* /*target*/, const char* /*name*/)
{
    PENDING();
    return {};
}

void ConfirmDialogView::onEnter()
{
    PENDING();
}

void ConfirmDialogView::onExit()
{
    PENDING();
}

bool ConfirmDialogView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    PENDING();
    // False means that the dialog does not claim the touch.
    return {};
}

void ConfirmDialogView::keyPressedBtnOk(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void ConfirmDialogView::keyPressedBtnGo(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void ConfirmDialogView::keyPressedBtnCancel(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void ConfirmDialogView::onMoveBtnGo(float /*seconds*/)
{
    PENDING();
}
