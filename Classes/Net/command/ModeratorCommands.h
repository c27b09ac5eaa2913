#pragma once

#include "Net/command/CommandBase.h"

#include <string>

/** A refusal is a hint and calls nobody back: the sender stays as it was. */
class ModeratorCommand : public CommandBase
{
public:
    bool handleRecieve(ValueDict* reply) override;

protected:
    using CommandBase::CommandBase;
    /** Before the success callback, which gets the "params", too. */
    virtual void succeed(ValueDict* /*params*/) {}
};

/** A moderator who speaks the language. */
class MODCommand : public ModeratorCommand
{
public:
    explicit MODCommand(const std::string& lang);
};

/** The languages that moderators speak. */
class MODLanGetCommand : public ModeratorCommand
{
public:
    MODLanGetCommand() : ModeratorCommand("modlang.list.get") {}
};

/** Collects the moderator's gold. */
class MODRewardCommand : public ModeratorCommand
{
public:
    MODRewardCommand() : ModeratorCommand("mod.get.gold") {}

private:
    void succeed(ValueDict* params) override;
};

/** When it can be collected, and how much it is. */
class MODRewardInfoCommand : public ModeratorCommand
{
public:
    MODRewardInfoCommand() : ModeratorCommand("mod.get.gold.info") {}
};

/** A player of a server, by his name. */
class MODGetUserInfoCommand : public ModeratorCommand
{
public:
    MODGetUserInfoCommand(int serverId, const std::string& name);

private:
    void succeed(ValueDict* params) override;
};

/** The moderators of a server. */
class MODGetServerModInfoCommand : public ModeratorCommand
{
public:
    explicit MODGetServerModInfoCommand(int serverId);
};

/** Makes a player a moderator. */
class MODSetCommand : public ModeratorCommand
{
public:
    MODSetCommand(int serverId, const std::string& uid);

private:
    void succeed(ValueDict* params) override;
};

/** A game master goes to another server: with its consent, then as the player that he names. */
class GMCommand : public CommandBase
{
public:
    struct Target
    {
        std::string ip;
        std::string zone;
        int port = 0;
        std::string gameUid;
    };

    GMCommand(const Target& target, int serverId);
    bool handleRecieve(ValueDict* reply) override;
    /** Logs in to the target without asking this server. */
    static void logInTo(const Target& target);

private:
    const Target m_target;
};
