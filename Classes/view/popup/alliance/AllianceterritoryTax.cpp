/*
 * Shows a player how many territory tiles are his and whether a tax reward is waiting, and lets
 * him collect it. Entering the stage and the start of a new day both send a request through ask,
 * which puts a wait sign on the button until refresh or rmWait takes it away. refresh reads
 * everything from AllianceInfo::own(), so the page keeps no state of its own besides the sign.
 */
#include "view/popup/alliance/AllianceterritoryTax.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Net/command/AllianceTerritoryCommands.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "engine/text/SystemLabel.h"
#include "model/GlobalData.h"
#include "model/ServerDay.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

AllianceterritoryTax* AllianceterritoryTax::create()
{
    return createWith<AllianceterritoryTax>(&AllianceterritoryTax::init);
}

bool AllianceterritoryTax::init()
{
    // The layout comes first, since refresh writes to the labels, icons and button that it binds.
    loadLayout(this, "Alliance_territory_tax");
    refresh();
    observeOnStage(this, AllianceManager::helpNumChange, &AllianceterritoryTax::refresh);
    observeOnStage(this, DailyTacRwdCmd::ended, &AllianceterritoryTax::rmWait);
    observeOnStage(this, newDay, &AllianceterritoryTax::ask, Missed::forget);
    return true;
}

bool AllianceterritoryTax::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_rewardedIcon, m_noRewardedIcon, m_des1, m_des2, m_rwdBtn);
}

ControlHandler AllianceterritoryTax::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onGetReward", &AllianceterritoryTax::onGetReward);
}

void AllianceterritoryTax::onEnter()
{
    Node::onEnter();
    ask();
}

void AllianceterritoryTax::ask(RefObject*)
{
    request(this, new AllianceTerritoryTaxRwdCmd()).orElse(&AllianceterritoryTax::rmWait).send();
    m_wait.showOn(m_rwdBtn);
}

void AllianceterritoryTax::onExit()
{
    rmWait();
    Node::onExit();
}

void AllianceterritoryTax::rmWait(RefObject*)
{
    m_wait.remove();
}

void AllianceterritoryTax::refresh(RefObject*)
{
    rmWait();
    const AllianceInfo& alliance = AllianceInfo::own();
    m_des1->setString(localText("105784", {std::to_string(alliance.selfTileNum)}));
    m_des2->setString(localText("105785"));
    // Placed after the first text is set, because its height depends on that text: at y 300 with a
    // height of 40, the second label lands at 300 - 40 - 6 = 254.
    m_des2->setPositionY(m_des1->getPositionY() - m_des1->getContentSize().height - 6);
    const bool canCollect = alliance.hasTaxReward != 0;
    m_rwdBtn->setEnabled(canCollect);
    CCCommonUtils::setButtonTitle(m_rwdBtn, localText(canCollect ? "122007" : "101312"));
    m_noRewardedIcon->setVisible(canCollect);
    m_rewardedIcon->setVisible(!canCollect);
}

void AllianceterritoryTax::onGetReward(RefObject* /*sender*/, unsigned /*event*/)
{
    // The sign stays until DailyTacRwdCmd::ended or helpNumChange is posted, or the page leaves
    // the stage.
    m_wait.showOn(m_rwdBtn);
    (new DailyTacRwdCmd())->sendAndRelease();
}
