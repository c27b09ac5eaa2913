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

/** What the own player's power is made of. */
class GetPowerInfoCommand : public CommandBase
{
public:
    GetPowerInfoCommand();
    bool handleRecieve(ValueDict* reply) override;
};

/** What a celebrity says of himself. */
class supermanDesGetCommand : public CommandBase
{
public:
    /** A notice with the text. */
    static constexpr const char* answered = "msg_change_superman_tip";

    supermanDesGetCommand(const std::string& uid, int serverId);
    bool handleRecieve(ValueDict* reply) override;
};

class supermanDesSaveCommand : public CommandBase
{
public:
    explicit supermanDesSaveCommand(const std::string& description);
    bool handleRecieve(ValueDict* reply) override;
};
