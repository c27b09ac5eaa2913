#pragma once

#include "Net/command/CommandBase.h"

#include <string>

/** Renames the player, with a rename item. */
class ChangeNickNameCommand : public CommandBase
{
public:
    ChangeNickNameCommand(const std::string& nickName, const std::string& goodsUid);
    bool handleRecieve(ValueDict* reply) override;

private:
    const std::string m_nickName;
};

/** Changes the player's portrait. */
class ChangePicCommand : public CommandBase
{
public:
    explicit ChangePicCommand(const std::string& pic);
    bool handleRecieve(ValueDict* reply) override;

private:
    const std::string m_pic;
};

/** A player as others see him; the callback gets his record. */
class GetUserInfoCommand : public CommandBase
{
public:
    explicit GetUserInfoCommand(const std::string& uid);
    bool handleRecieve(ValueDict* reply) override;
};
