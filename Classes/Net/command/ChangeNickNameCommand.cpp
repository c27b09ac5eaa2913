/*
 * Sends a new nickname together with the uid of the goods for it; the reply's result comes from
 * checkCmd.
 */
#include "Net/command/ChangeNickNameCommand.h"

#include "engine/base/Log.h"

ChangeNickNameCommand::ChangeNickNameCommand(const std::string& nickName, const std::string& goodsUid)
    : CommandBase("user.modify.nickName"), m_nickName(nickName)
{
    putParam("nickName", nickName);
    putParam("goodsUid", goodsUid);
}

bool ChangeNickNameCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}
