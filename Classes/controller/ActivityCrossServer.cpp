/*
 * Moves the player between servers and opens the pop-up of the war between them. leaveCKFServer
 * goes home through switchServer, which takes a snapshot before it starts the switch.
 */
#include "controller/ActivityController.h"

#include "Net/ServerSwitch.h"
#include "controller/PopupViewController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "view/popup/CrossServiceActivity/CrossServiceActivityView.h"

// The war between servers is fought on a server of its own: the way there, and back, is a new log-in.

void ActivityController::switchServer(const ValueDict* server, const std::string& uid)
{
    takeSwitchSnapshot();
    switchToServer(server, uid);
}

void ActivityController::leaveCKFServer(ValueDict* leaveData)
{
    if (!leaveData)
        return;
    if (const ValueDict* home = serverIn(leaveData))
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
        // A view of this kind already in front stays, so that a second call doesn't put another on
        // top of it. Either way the search ends with the first listed event of the type.
        if (!dynamic_cast<CrossServiceActivityView*>(popups->getCurrentPopupView()))
            popups->addPopupView(CrossServiceActivityView::create(event));
        return;
    }
}
