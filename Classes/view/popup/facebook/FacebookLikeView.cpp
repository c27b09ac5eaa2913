/*
 * Shows a popup with a title, a text and one button that leads the player on to the page. init
 * loads the layout first, because that fills the bound members through onAssignCCBMemberVariable,
 * and only then sets the texts. A press comes back through the layout's name "onGoClick".
 */
#include "view/popup/facebook/FacebookLikeView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/QuestCommands.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"

FacebookLikeView* FacebookLikeView::create()
{
    return createWith<FacebookLikeView>(&FacebookLikeView::init);
}

bool FacebookLikeView::init()
{
    PopupBaseView::init();
    loadLayout(this, "FacebookLikeView", Director::shared()->getWinSize());
    m_titleLabel->setString(localText("2000215"));
    m_infoLabel->setString(localText("2000216"));
    CCCommonUtils::setButtonTitle(m_goBtn, localText("2000214"));
    closeBeside(this, m_touchNode);
    return true;
}

bool FacebookLikeView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_titleLabel, m_infoLabel, m_goBtn, m_touchNode);
}

ControlHandler FacebookLikeView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name).does("onGoClick", &FacebookLikeView::onGoClick);
}

void FacebookLikeView::onGoClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // No member is used after closeSelf, so the two steps that follow don't depend on the popup
    // still being there.
    closeSelf();
    (new FSTaskCommand(FSTaskCommand::fanPage))->sendAndRelease();
    GameController::getInstance()->gotoFaceBookLike();
}
