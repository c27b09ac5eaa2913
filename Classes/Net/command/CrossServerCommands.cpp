#include "Net/command/CrossServerCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "controller/WorldController.h"
#include "engine/base/Log.h"

CKFNextRoundCommand::CKFNextRoundCommand() : CommandBase("ckf.next.round") {}

bool CKFNextRoundCommand::handleRecieve(ValueDict* reply)
{
    return checkCmd(reply);
}

CSALeaveCommand::CSALeaveCommand() : CommandBase("ckf.leave") {}

bool CSALeaveCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}

GetAllServerListCommand::GetAllServerListCommand() : CommandBase("cross.server.ls") {}

bool GetAllServerListCommand::handleRecieve(ValueDict* reply)
{
    return takeReply(reply,
                     [](ValueDict* params)
                     {
                         WorldController::getInstance()->parseServerList(params);
                         post(WorldController::serverListBack, params);
                     });
}
