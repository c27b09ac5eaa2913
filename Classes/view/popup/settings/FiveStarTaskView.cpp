#include "view/popup/settings/FiveStarTaskView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/QuestCommands.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"

FiveStarTaskView* FiveStarTaskView::create()
{
    return createWith<FiveStarTaskView>(&FiveStarTaskView::init);
}

bool FiveStarTaskView::init()
{
    PopupBaseView::init();
    loadLayout(this, "FiveStarTask", Director::shared()->getWinSize());
    m_titleLabel->setString(localText("2000212"));
    m_infoLabel->setString(localText("2000213"));
    CCCommonUtils::setButtonTitle(m_goBtn, localText("2000214"));
    closeBeside(this, m_touchNode);
    return true;
}

bool FiveStarTaskView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_titleLabel, m_infoLabel, m_goBtn, m_touchNode);
}

ControlHandler FiveStarTaskView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name).does("onGoClick", &FiveStarTaskView::onGoClick);
}

void FiveStarTaskView::onGoClick(RefObject* /*sender*/, unsigned /*event*/)
{
    (new FSTaskCommand(1))->sendAndRelease();
    closeSelf();
    GameController::getInstance()->updateVersion(nullptr);
}
