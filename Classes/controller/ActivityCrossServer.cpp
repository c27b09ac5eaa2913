#include "controller/ActivityController.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Net/NetController.h"
#include "Net/command/LogoutCommand.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/files/UserDefaults.h"
#include "scene/world/WorldMapView.h"
#include "view/guiExt/PassingNotice.h"
#include "view/popup/CrossServiceActivity/CrossServiceActivityView.h"

// The war between servers is fought on a server of its own: the way there, and back, is a new log-in.

/** The loading scene shows it meanwhile. */
static void keepScreen()
{
    post(PassingNotice::removeAllHint);
    SceneController* scenes = SceneController::getInstance();
    scenes->switchSnapshot = nullptr;
    if (WorldMapView* map = WorldMapView::instance())
        map->removeCover();

    const Size window = Director::shared()->getWinSize();
    RenderTexture* picture =
        RenderTexture::create(static_cast<int>(window.width), static_cast<int>(window.height));
    if (!picture)
        return;
    picture->beginWithClear(0, 0, 0, 1);
    Director::shared()->getRunningScene()->visit();
    picture->end();
    scenes->switchSnapshot = picture;
}

void ActivityController::switchServer(const ValueDict* server, const std::string& uid)
{
    keepScreen();

    const std::string ip = server->getText("ip");
    const std::string zone = server->getText("zone");
    const int port = server->getInt("port");
    UserDefaults* saved = UserDefaults::shared();
    saved->setText("account_ip", ip);
    saved->setText("account_zone", zone);
    saved->setInt("account_port", port);
    saved->setText("game_uid", uid);
    saved->flush();

    NetController* net = NetController::shared();
    net->setIp(ip);
    net->setZone(zone);
    net->setPort(port);
    net->setIsLogout(true);
    net->disconnect();
    LogoutCommand::resetClient();
}

void ActivityController::leaveCKFServer(ValueDict* leaveData)
{
    if (!leaveData)
        return;
    if (const ValueDict* home = leaveData->getDict("serverInfo"))
        switchServer(home, leaveData->getText("uid"));
    else
        LOG_INFO("ckf no cross server Info");
}

void ActivityController::openCrossServerActivity()
{
    PopupViewController* popups = PopupViewController::getInstance();
    for (ActivityEventObj* event : listedEvents())
    {
        if (event->type != ActivityEventObj::crossServerWar)
            continue;
        if (!dynamic_cast<CrossServiceActivityView*>(popups->getCurrentPopupView()))
            popups->addPopupView(CrossServiceActivityView::create(event), false, true);
        return;
    }
}
