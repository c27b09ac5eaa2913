/*
 * Asks the player to confirm something and runs the caller's callback if the answer is yes. The
 * callback waits in m_yes from init until the OK button is pressed. OK closes the view and then
 * runs it; Cancel only closes.
 */
#include "view/popup/settings/WarningView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/action/CallActions.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"

WarningView* WarningView::create(const std::string& title, const std::string& text, VoidCallback* yes)
{
    return createWith<WarningView>(&WarningView::init, title, text, yes);
}

void WarningView::ask(const std::string& title, const std::string& text, VoidCallback* yes)
{
    openPopup(create(title, text, yes));
}

bool WarningView::init(const std::string& title, const std::string& text, VoidCallback* yes)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadLayout(this, "WarningView", Director::shared()->getWinSize());
    // The labels and buttons are bound while the layout loads, so they can be filled only from
    // here on.
    m_titleLabel->setString(title);
    m_infoLabel->setString(text);
    setYesCallback(yes);
    CCCommonUtils::setButtonTitle(m_okBtn, localText("105260"));
    CCCommonUtils::setButtonTitle(m_cancelBtn, localText("108532"));
    closeBeside(this, m_touchNode);
    return true;
}

// The callback may be null; OK then does nothing but close.
void WarningView::setYesCallback(VoidCallback* yes)
{
    m_yes = yes;
}

bool WarningView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_titleLabel, m_infoLabel, m_okBtn, m_cancelBtn, m_touchNode);
}

ControlHandler WarningView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onOKClick", &WarningView::onOKClick)
        .does("onCancelClick", &WarningView::onCancelClick);
}

void WarningView::onOKClick(RefObject* /*sender*/, unsigned /*event*/)
{
    const CCSafeObject<VoidCallback> yes = m_yes; // this view may be gone by then
    closeSelf();
    // Runs after the view has been closed, so a callback must not count on the view still being
    // open.
    if (yes)
        yes->execute();
}

void WarningView::onCancelClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}
