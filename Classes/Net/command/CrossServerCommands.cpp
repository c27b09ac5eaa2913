/*
 * Asks the server about the war between servers and carries out entering and leaving it. The reply
 * to an entry names the server to go to: its id is stored, the entry is paid for locally, and only
 * then does the `ActivityController` switch over. Leaving and the kingdom list likewise hand their
 * replies to a controller, while the score and ranking queries only set their parameters.
 */
#include "Net/command/CrossServerCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/ServerSwitch.h"
#include "controller/ActivityController.h"
#include "controller/WorldController.h"
#include "engine/base/Log.h"
#include "model/GlobalData.h"
#include "model/ToolInfo.h"

/** The server has taken the item, unless the entry was free. */
static void payEntry()
{
    // The flag is cleared after the check, so one entry is free and later ones cost an item. With
    // three items and the flag set, the first entry leaves three and the second leaves two. A
    // count of zero stays zero.
    GlobalData* global = GlobalData::shared();
    if (!global->crossFightFirstEnter)
    {
        const int itemId = ActivityController::getInstance()->m_ckfEnterItem;
        ToolInfo& item = toolOf(itemId);
        if (item.getCNT() > 0)
            item.setCNT(item.getCNT() - 1);
    }
    global->crossFightFirstEnter = false;
}

CrossServiceActivityCommand::CrossServiceActivityCommand(const std::string& itemUUid)
    : CommandBase("ckf.access", {.error = textDialog})
{
    putParam("itemUUid", itemUUid);
}

void CrossServiceActivityCommand::take(ValueDict* params)
{
    const ValueDict* server = serverIn(params);
    // Without a server in the reply nothing is paid, the free entry is not used up and the player
    // stays where he is.
    if (!server)
    {
        LOG_INFO("ckf no cross server Info");
        return;
    }

    player().currentServerId = server->getInt("id");
    LOG_INFO("ckf ip=%s zone=%s port=%d currentServerId=%d", server->getText("ip").c_str(),
             server->getText("zone").c_str(), server->getInt("port"), server->getInt("id"));
    payEntry(); // while there still is a bag
    ActivityController::getInstance()->switchServer(server, params->getText("uid"));
}

CrossServerScoreCommand::CrossServerScoreCommand(const std::string& type) : QueryCommand("ckf.get.score")
{
    putParam("type", type);
}

CKFGetTopInfoCommand::CKFGetTopInfoCommand(const std::string& type) : QueryCommand("ckf.get.top.info")
{
    putParam("type", type);
}

CKFNextRoundCommand::CKFNextRoundCommand() : OneWayCommand("ckf.next.round") {}

CSALeaveCommand::CSALeaveCommand() : CommandBase("ckf.leave", {.error = textDialog}) {}

void CSALeaveCommand::take(ValueDict* params)
{
    // Cleared first, so the flag is already 0 when the controller starts to leave.
    ActivityController::getInstance()->m_ckfNeedLeave = 0;
    ActivityController::getInstance()->leaveCKFServer(params);
}

GetAllServerListCommand::GetAllServerListCommand() : CommandBase("cross.server.ls") {}

void GetAllServerListCommand::take(ValueDict* params)
{
    // Parsed before the post, so that listeners find the new list in the controller.
    WorldController::getInstance()->parseServerList(params);
    post(WorldController::serverListBack, params);
}
