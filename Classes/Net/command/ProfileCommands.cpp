#include "Net/command/ProfileCommands.h"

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

ChangePicCommand::ChangePicCommand(const std::string& pic) : CommandBase("pic.change"), m_pic(pic)
{
    putParam("pic", pic);
}

bool ChangePicCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}

GetUserInfoCommand::GetUserInfoCommand(const std::string& uid) : CommandBase("get.user.info")
{
    putParam("uid", uid);
}

bool GetUserInfoCommand::handleRecieve(ValueDict* reply)
{
    return takeReply(reply);
}
