/*
 * Moves the client from one game server to another without leaving the app. A reply is first
 * checked by serverIn, which yields the new server or null; switchToServer then saves the address
 * and uid, points the connection at them and starts a new log-in. The saved values are flushed
 * before the connection is touched. takeSwitchSnapshot leaves its picture in SceneController.
 */
#include "Net/ServerSwitch.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Net/NetController.h"
#include "Net/command/LogoutCommand.h"
#include "controller/LuaController.h"
#include "controller/PayController.h"
#include "controller/SceneController.h"
#include "engine/base/ValueDict.h"
#include "engine/files/UserDefaults.h"
#include "scene/LastScreen.h"
#include "scene/world/WorldMapView.h"
#include "view/guiExt/PassingNotice.h"

void takeSwitchSnapshot()
{
    post(PassingNotice::removeAllHint);
    SceneController* scenes = SceneController::getInstance();
    scenes->switchSnapshot = nullptr;
    // Hints and the map's cover go before the picture is taken, or they would show in it.
    if (WorldMapView* view = WorldMapView::instance())
        view->removeCover();
    scenes->switchSnapshot = LastScreen::takePicture();
}

const ValueDict* serverIn(const ValueDict* params)
{
    // Saving an empty address or uid would part the player from the account at the next start.
    const ValueDict* server = params->getDict("serverInfo");
    // Port 0 counts as missing, so an otherwise complete server without a port gives null.
    const bool isWhole = server && !server->getText("ip").empty() && !server->getText("zone").empty() &&
                         server->getInt("port") != 0 && !params->getText("uid").empty();
    return isWhole ? server : nullptr;
}

// The server is read without a check, so a null from serverIn must not get here.
void switchToServer(const ValueDict* server, const std::string& uid)
{
    const std::string ip = server->getText("ip");
    const std::string zone = server->getText("zone");
    const int port = server->getInt("port");
    UserDefaults* saved = UserDefaults::shared();
    saved->setText("account_ip", ip);
    saved->setText("account_zone", zone);
    saved->setInt("account_port", port);
    saved->setText("game_uid", uid);
    PayController::followPlayer(uid);
    saved->flush();

    NetController* net = NetController::shared();
    net->setIp(ip);
    net->setZone(zone);
    net->setPort(port);
    // Set before disconnect, so that whatever reacts to the break already finds the flag.
    net->setIsLogout(true);
    net->disconnect();
    LuaController::getInstance()->clearChatNotice(); // the old kingdom's, and its server's stop
    LogoutCommand::resetClient();
}
