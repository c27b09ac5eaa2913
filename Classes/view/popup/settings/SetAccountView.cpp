/*
 * Shows what the player's account is bound to, leads to the panels that bind or change it, and
 * starts a new account on this device. onUpdateState copies the saved ids and names into members,
 * and the later steps judge by these copies, so onEnter refreshes them. A new account passes
 * through onNewAccountClick, onStartNewAccount and onSendNewAccount, with warnings in between. The
 * flag m_isLossConfirmed is set on the way and decides what is sent; the message
 * msg_ret_waring_acc can raise it and bring one more warning.
 */
#include "view/popup/settings/SetAccountView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Net/command/AccountCommands.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/LuaController.h"
#include "controller/PopupViewController.h"
#include "engine/action/CallActions.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "engine/text/SystemLabel.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/settings/SetAccountNextView.h"
#include "view/popup/settings/WarningView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

namespace
{
// getGuideNode answers to this name and onBindClick reports it, so both have to use the same one.
constexpr const char* guideName = "SetAccount_bangding";

/** New accounts that this device may still begin. */
int accountsLeft()
{
    // Falls below zero when deviceBindTimes is the larger number, so callers test for > 0 or <= 0
    // and not for zero itself.
    return GlobalData::shared()->accountConfig.k1 - GlobalData::shared()->deviceBindTimes;
}

bool isCheckSkipped()
{
    // Lifts both conditions in offerNewAccount and the demand for a saved id in onNewAccountClick.
    return LocalController::shared()->getDebugConfig()->skip_new_game_check;
}

std::string describe(const std::string& uid, const std::string& name)
{
    if (uid.empty() && name.empty())
        return localText("105230");
    // The name wins over the id: uid "77" with name "Ann" starts with "Ann", and with an empty
    // name it starts with "77".
    return (name.empty() ? uid : name) + " " + localText("105295");
}
} // namespace

SetAccountView* SetAccountView::create()
{
    return createWith<SetAccountView>(&SetAccountView::init);
}

bool SetAccountView::init()
{
    PopupBaseView::init();
    useSheets(this, {305});
    setIsHDPanel(true);
    // Fills the Bound members through onAssignCCBMemberVariable, so whatever uses them has to come
    // after it.
    loadLayout(this, "SetAccount");
    CCCommonUtils::setButtonTitle(m_bindBtn, localText("105258"));
    CCCommonUtils::setButtonTitle(m_changeBtn, localText("105282"));
    CCCommonUtils::setButtonTitle(m_newBtn, localText("105263"));
    setTitleName(localText("105253"));
    changeBGHeight(m_viewBg);
    if (CCCommonUtils::isPad())
        for (Node* node : partsOf(m_changeBtn, m_newBtn, m_newActLabel))
            node->moveBy(0, CCCommonUtils::adjustPadOffset(105));
    showPlayer();
    offerNewAccount();
    m_rdMsgLabel->setString(localText("105234"));
    onUpdateState();
    observeOnStage(this, "msg_ret_waring_acc", &SetAccountView::onRetWarOKNewAccount);
    return true;
}

void SetAccountView::showPlayer()
{
    m_nameLabel->setString(player().name + "  (" + localText("108755") + CC_ITOA(player().serverId) + ")");
    m_castleLabel->setString(localText("105249") +
                             CC_ITOA(FunBuildController::getInstance()->getMainCityLv()));
    m_iconNode->removeAllChildren();
    m_iconNode->addChild(
        CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(player().getPic()), 77, true));
}

/** Not while the current account is young, so that nobody collects accounts. */
void SetAccountView::offerNewAccount()
{
    const GlobalData* global = GlobalData::shared();
    // The second text can be seen only under isCheckSkipped(): otherwise a device with no accounts
    // left has the label hidden below.
    m_newActLabel->setString(localText(accountsLeft() > 0 ? "105235" : "137437"));
    // Dividing by 3600.0 keeps parts of an hour: 5400 seconds give 1.5. The test below is strict,
    // so an age of exactly k4 hours is not enough.
    const double age = (serverTime() - global->playerInfo.registerTime) / 3600.0; // in hours
    const bool isOffered = isCheckSkipped() || (accountsLeft() > 0 && age > global->accountConfig.k4);
    m_newActLabel->setVisible(isOffered);
    m_newBtn->setVisible(isOffered);
}

void SetAccountView::onUpdateState()
{
    const UserDefaults* saved = UserDefaults::shared();
    m_fbUid = saved->getText("facebookUserID");
    m_fbName = saved->getText("FaceBook_Name");
    m_gpUid = saved->getText("googlePlayID");
    m_gpName = saved->getText("googlePlayName");

    m_fbActLabel->setString(localText("105269") + ":");
    m_fbActMsgLabel->setString(describe(m_fbUid, m_fbName));
    const bool isChinese = GlobalData::shared()->publishChannel == "cn1";
    // The colon joins only the second text, because + binds tighter than ?: does.
    m_gpActLabel->setString(isChinese ? localText("113969") : localText("105270") + ":");
    m_gpActMsgLabel->setString(describe(m_gpUid, m_gpName));

    // One filled string of the four is enough. onNewAccountClick looks only at the two ids, so a
    // name alone counts as bound here but not there.
    const bool isBound = !(m_fbUid + m_fbName + m_gpUid + m_gpName).empty();
    m_noAct1Label->setString(localText("105255") + localText(isBound ? "105256" : "103748"));
    m_noAct2Label->setString(isBound ? "" : localText("105257") + localText("105258"));
    m_rdMsgLabel->setVisible(!player().bindFlag);
}

Node* SetAccountView::getGuideNode(const std::string& name)
{
    return name == guideName ? m_bindBtn.getObject() : nullptr;
}

bool SetAccountView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_bindBtn, m_changeBtn, m_newBtn, m_viewBg, m_iconNode, m_nameLabel, m_castleLabel,
                 m_fbActLabel, m_gpActLabel, m_fbActMsgLabel, m_gpActMsgLabel, m_noAct1Label, m_noAct2Label,
                 m_newActLabel, m_rdMsgLabel);
}

ControlHandler SetAccountView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onBindClick", &SetAccountView::onBindClick)
        .does("onChangeClick", &SetAccountView::onChangeClick)
        .does("onNewAccountClick", &SetAccountView::onNewAccountClick);
}

void SetAccountView::onEnter()
{
    PopupBaseView::onEnter();
    // Logins may have been saved since init, so they are read again each time the panel comes on
    // stage.
    onUpdateState();
}

void SetAccountView::onBindClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPanel(SetAccountNextView::create(SetAccountNextView::bind));
    tellGuide(guideName);
}

void SetAccountView::onChangeClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPanel(SetAccountNextView::create(SetAccountNextView::switchAccount));
}

// A new account

void SetAccountView::onNewAccountClick(RefObject* /*sender*/, unsigned /*event*/)
{
    const GlobalData* global = GlobalData::shared();
    const std::string kingdom = CC_ITOA(global->playerInfo.serverId);
    const int left = accountsLeft();
    // The order matters: the first two cases end here, and isCheckSkipped() lifts only the second.
    // The rest goes on to onStartNewAccount, with 3 or more accounts left at once, with 1 or 2
    // after a warning that gives the numbers, and with none after a different warning.
    if (global->playerInfo.crossFightSrcServerId >= 0)
        YesNoDialog::show(localText("138064"));
    else if (m_fbUid.empty() && m_gpUid.empty() && !isCheckSkipped())
        YesNoDialog::show(localText("7100147"));
    else if (left <= 0)
        warn("105261", localText("137438", {kingdom}), &SetAccountView::onStartNewAccount);
    else if (left < 3)
        warn("105261", localText("137436", {kingdom, CC_ITOA(global->deviceBindTimes), CC_ITOA(left)}),
             &SetAccountView::onStartNewAccount);
    else
        onStartNewAccount();
}

void SetAccountView::onStartNewAccount()
{
    // Set afresh at each start, so that a true left from an earlier attempt does not count. A
    // saved id counts as confirmation, and the command then carries 2. Without one it carries 1,
    // and onRetWarOKNewAccount may still raise the flag and send again.
    m_isLossConfirmed = !m_fbUid.empty() || !m_gpUid.empty();
    const char* boundText = accountsLeft() > 0 ? "105236" : "137441";
    warn("105261", localText(m_isLossConfirmed ? boundText : "105265"), &SetAccountView::onSendNewAccount);
}

void SetAccountView::onSendNewAccount()
{
    (new NewACCCommand(1, m_isLossConfirmed ? 2 : 1))->sendAndRelease();
    // After a command with 1 the panel has to stay, since it is the one that observes
    // msg_ret_waring_acc and asks again.
    if (m_isLossConfirmed)
        PopupViewController::getInstance()->removeAllPopupView();
    LuaController::getInstance()->clearChatNotice();
}

/** The server wants the loss confirmed. */
void SetAccountView::onRetWarOKNewAccount(RefObject* /*object*/)
{
    m_isLossConfirmed = true;
    warn("105262", localText("105265"), &SetAccountView::onSendNewAccount);
}

void SetAccountView::warn(const char* titleId, const std::string& text, Handler<> yes)
{
    WarningView::ask(localText(titleId), text, VoidCallback::create(this, yes));
}
