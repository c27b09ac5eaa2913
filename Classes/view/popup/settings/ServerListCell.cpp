#include "view/popup/settings/ServerListCell.h"

#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/NetController.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "engine/action/CallActions.h"
#include "engine/files/UserDefaults.h"
#include "view/popup/dialogs/YesNoDialog.h"

ServerListCell* ServerListCell::create(int index, const ServerInfo& info)
{
    return createWith<ServerListCell>(&ServerListCell::init, index, info);
}

bool ServerListCell::init(int index, const ServerInfo& info)
{
    loadLayout(this, "servercell.ccbi");
    setInfo(index, info);
    return true;
}

void ServerListCell::setInfo(int /*index*/, const ServerInfo& info)
{
    m_info = info;
    m_ipText->setString(info.name);
    m_levelText->setString(info.level < 0 ? "" : localText("102203") + CC_ITOA(info.level));
}

bool ServerListCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_ipText, m_levelText);
}

ControlHandler ServerListCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name).does("onBtnClick", &ServerListCell::onBtnClick);
}

void ServerListCell::onBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_info.ip == NetController::shared()->getIp())
        return;
    m_chosen = m_info;
    YesNoDialog::showVariableTitle(localText("dialog_message_exit_confirm"),
                                   VoidCallback::create(this, &ServerListCell::leaveForChosen), "OK", true);
}

/** Nothing is kept before the player has answered: the next connection would lead there. */
void ServerListCell::leaveForChosen()
{
    NetController* net = NetController::shared();
    net->setIp(m_chosen.ip);
    net->setPort(m_chosen.port);
    net->setZone(m_chosen.zone);
    UserDefaults* saved = UserDefaults::shared();
    saved->setText("account_ip", m_chosen.ip);
    saved->setText("account_zone", m_chosen.zone);
    saved->setInt("account_port", m_chosen.port);
    saved->setText("game_uid", m_chosen.gameUid);
    saved->flush();
    GameController::getInstance()->quitGame();
}
