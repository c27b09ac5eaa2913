#pragma once

#include "Net/command/CommandBase.h"

#include <string>

/** Whether the player may take that name: "exist" is -1 when not, "length" is the server's measure of it. */
class CheckNickNameCommand : public CommandBase
{
public:
    explicit CheckNickNameCommand(const std::string& nickName);
};

/** Renames the player, with a rename item. */
class ChangeNickNameCommand : public CommandBase
{
public:
    /** The wait is over, however it ended: a notice without an object. */
    static constexpr const char* answered = "changeNameBack";
    /** The player has his new name: the same. */
    static constexpr const char* renamed = "msg_change_player_NAME";

    ChangeNickNameCommand(const std::string& nickName, const std::string& goodsUid);
    void handleNoReply() override;

private:
    void takeAnswer(ValueDict* params) override;
    void take(ValueDict* params) override;
    static void showNewName();

    const std::string m_nickName;
};

/** Changes the player's portrait. */
class ChangePicCommand : public CommandBase
{
public:
    explicit ChangePicCommand(const std::string& pic);

private:
    void take(ValueDict* params) override;

    const std::string m_pic;
};

/** The player's own picture was uploaded; the server counts it. */
class UpdatePicCommand : public CommandBase
{
public:
    UpdatePicCommand() : CommandBase("user.update.picVer") {}

private:
    void take(ValueDict* params) override;
};

/** Changes the country whose flag the player shows: the sender at once, a refusal back again. */
class FlagSettingCommand : public CommandBase
{
public:
    explicit FlagSettingCommand(int flag);

private:
    void takeAnswer(ValueDict* params) override;

    const int m_former;
};

/** Whether others see the player's equipment. */
class SetUserEquipShowCommand : public OneWayCommand
{
public:
    explicit SetUserEquipShowCommand(int show);
};

/** The colours for the colour-blind. */
class daltoncmd : public CommandBase
{
public:
    explicit daltoncmd(int set);

private:
    void takeAnswer(ValueDict* params) override;
};

/** The secretary. */
class HelperCommand : public CommandBase
{
public:
    explicit HelperCommand(int flag);
};

/** A player as others see him; the callback gets his record. */
class GetUserInfoCommand : public CommandBase
{
public:
    explicit GetUserInfoCommand(const std::string& uid);
};

/** What the own player's power is made of. */
class GetPowerInfoCommand : public CommandBase
{
public:
    GetPowerInfoCommand();

private:
    void take(ValueDict* params) override;
};

/** What a celebrity says of himself. */
class supermanDesGetCommand : public CommandBase
{
public:
    static constexpr const char* arrived = "msg_change_superman_tip"; // with the text

    supermanDesGetCommand(const std::string& uid, int serverId);

private:
    void take(ValueDict* params) override;
};

class supermanDesSaveCommand : public CommandBase
{
public:
    explicit supermanDesSaveCommand(const std::string& description);
};
