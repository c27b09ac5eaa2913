/*
 * Lets the player choose how long a rally gathers, then opens the choice of troops for the target.
 * There are two ways to choose: a time button deploys at once, while touching a box only moves the
 * marker and leaves the rest to the confirm button. Both end in deploy, which closes this window
 * and passes on the target and the option's number. A touch outside the background closes the
 * window without deploying.
 */
#include "view/popup/alliance/AllianceMassTeamView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/ActivityController.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "model/GlobalData.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

AllianceMassTeamView* AllianceMassTeamView::create(int targetIndex)
{
    return createWith<AllianceMassTeamView>(&AllianceMassTeamView::init, targetIndex);
}

bool AllianceMassTeamView::init(int targetIndex)
{
    PopupBaseView::init();
    m_targetIndex = targetIndex;
    useSheets(this, {502});
    setIsHDPanel(true);
    loadLayout(this, "AllianceMassTeamView");
    setTitleName(localText("115904"));
    if (isHD())
        setContentSize(Director::shared()->getWinSize());

    m_infoTxt->setString(localText("115132"));
    const bool isBetweenServers =
        CCCommonUtils::isServerCrossOpen() && ActivityController::getInstance()->checkUseCKFMassTime();
    // rallyTimes holds two sets of optionCount entries, one after the other, and the second is for
    // rallies between servers. The option at i = 1 thus shows entry 1 or entry 5. Only the
    // option's number is passed on later, not the time shown.
    const int* minutes = GlobalData::shared()->rallyTimes + (isBetweenServers ? optionCount : 0);
    for (int i = 0; i < optionCount; ++i)
    {
        const std::string time = std::to_string(minutes[i]) + localText("115133");
        m_txt[i]->setString(time);
        CCCommonUtils::setButtonTitle(m_btn[i], time);
    }
    m_hideNode->setVisible(false);
    m_descTxt->setString(localText("115134"));
    CCCommonUtils::setButtonTitle(m_btnCancel, localText("cancel_btn_label"));
    CCCommonUtils::setButtonTitle(m_btnConfirm, localText("confirm"));
    // Touches are not swallowed, so the buttons beneath can still receive them.
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool AllianceMassTeamView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_listContainer, m_viewBg, m_infoTxt)
        .asFamily("m_txt", m_txt)
        .MEMBERS(m_descTxt, m_btnCancel, m_btnConfirm)
        .asFamily("m_box", m_box)
        .MEMBERS(m_selectSpr)
        .asFamily("m_btn", m_btn)
        .MEMBERS(m_hideNode);
}

ControlHandler AllianceMassTeamView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickConfirm", &AllianceMassTeamView::onClickConfirm)
        .does("onClickCancel", &AllianceMassTeamView::onClickCancel)
        .does("onClickBtn1", &AllianceMassTeamView::onClickBtn1)
        .does("onClickBtn2", &AllianceMassTeamView::onClickBtn2)
        .does("onClickBtn3", &AllianceMassTeamView::onClickBtn3)
        .does("onClickBtn4", &AllianceMassTeamView::onClickBtn4);
}

void AllianceMassTeamView::onExit()
{
    post(AllianceManager::viewClosed);
    PopupBaseView::onExit();
}

void AllianceMassTeamView::deploy(int option)
{
    // Copied before closeSelf, because the view may be gone once it has closed.
    const int target = m_targetIndex;
    closeSelf();
    WorldController::getInstance()->openMarchDeploy(target, 1, 0, MarchMethodType::rally, option);
}

void AllianceMassTeamView::onClickConfirm(RefObject* /*sender*/, unsigned /*event*/)
{
    // m_selectIndex counts from 0 and options from 1: the third box gives index 2 and deploys
    // option 3, just as onClickBtn3 does.
    deploy(m_selectIndex + 1);
}

void AllianceMassTeamView::onClickCancel(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}

bool AllianceMassTeamView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Claiming the touch is what makes ccTouchEnded get called for it.
    return true;
}

void AllianceMassTeamView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_viewBg, touch))
    {
        closeSelf();
        return;
    }
    // A touch on the background that hits no box leaves the choice as it was.
    for (int i = 0; i < optionCount; ++i)
        if (isTouchInside(m_box[i], touch))
        {
            // A position is relative to the parent, so the marker and the boxes need parents with
            // the same coordinates.
            m_selectSpr->setPosition(m_box[i]->getPosition());
            m_selectIndex = i;
            return;
        }
}
