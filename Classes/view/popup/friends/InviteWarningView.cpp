/*
 * Asks a yes-or-no question and runs the callback that belongs to the answer, then closes. The
 * callbacks are handed over at creation and kept by the dialog; either may be null, in which case
 * that answer merely closes it.
 */
#include "view/popup/friends/InviteWarningView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/action/CallActions.h"
#include "engine/control/Button.h"

InviteWarningView* InviteWarningView::create(VoidCallback* yes, VoidCallback* no)
{
    return createWith<InviteWarningView>(&InviteWarningView::init, yes, no);
}

bool InviteWarningView::init(VoidCallback* yes, VoidCallback* no)
{
    // The texts below need the bound label and buttons, so a failed load ends here.
    if (!load("InviteWarningView"))
        return false;
    m_infoLabel->setString(localText("2000274"));
    setYesCallback(yes);
    setNoCallback(no);
    CCCommonUtils::setButtonTitle(m_okBtn, localText("105260"));
    CCCommonUtils::setButtonTitle(m_cancelBtn, localText("108532"));
    return true;
}

bool InviteWarningView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_infoLabel, m_okBtn, m_cancelBtn, m_touchNode);
}

ControlHandler InviteWarningView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onOKClick", &InviteWarningView::onOKClick)
        .does("onCancelClick", &InviteWarningView::onCancelClick);
}

void InviteWarningView::onOKClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The callback runs before closeSelf, since closing may let go of the dialog and, with it, of
    // the callback.
    if (m_yes)
        m_yes->execute();
    closeSelf();
}

void InviteWarningView::onCancelClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Reached by the button and, through onTouchedBeside, by a touch outside the dialog.
    if (m_no)
        m_no->execute();
    closeSelf();
}
