#pragma once

#include "Net/command/CommandBase.h"

#include <string>

/** A refusal is a hint and calls nobody back: the sender stays as it was. */
class ModeratorCommand : public CommandBase
{
protected:
    explicit ModeratorCommand(const std::string& key)
        : CommandBase(key, {.error = textHint, .success = withParams})
    {
    }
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
    void take(ValueDict* params) override;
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
    void take(ValueDict* params) override;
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
    void take(ValueDict* params) override;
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
    /** Logs in to the target without asking this server. */
    static void logInTo(const Target& target);

private:
    void take(ValueDict* params) override;

    const Target m_target;
};
