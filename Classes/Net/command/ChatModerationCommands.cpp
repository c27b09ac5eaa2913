#include "Net/command/ChatModerationCommands.h"

#include "engine/base/Log.h"

ChatLockCommand::ChatLockCommand(const std::string& uid) : CommandBase("chat.lock")
{
    putParam("uid", uid);
}

bool ChatLockCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}

ChatUnLockCommand::ChatUnLockCommand(const std::string& uuid) : CommandBase("chat.unlock")
{
    putParam("uuid", uuid);
}

bool ChatUnLockCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}
