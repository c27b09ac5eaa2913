#pragma once

#include "Net/command/CommandBase.h"

#include <string>

/**
 * A request of the friends' gold mine. A refusal reaches the fail callback without a code or data: who sends
 * one gives it two different callbacks.
 */
class GoldMineCommand : public CommandBase
{
protected:
    GoldMineCommand(const std::string& key, Error error)
        : CommandBase(key, {.error = error, .failure = bare, .success = withParams})
    {
    }
};

class FBMineDigCommand : public GoldMineCommand
{
public:
    FBMineDigCommand();

private:
    void take(ValueDict* params) override;
};

/** The mines of these users of the social network. */
class FBMineFriendsCommand : public GoldMineCommand
{
public:
    explicit FBMineFriendsCommand(const std::string& ids);
};

class FBMineCallHelpCommand : public GoldMineCommand
{
public:
    FBMineCallHelpCommand(const std::string& uids, const std::string& servers, const std::string& fbName);
};

/** The mine that comes with a bound account. */
class FBGetGlodMineCommand : public GoldMineCommand
{
public:
    FBGetGlodMineCommand();
};

/** The player's own worker goes to his mine. */
class FBSendWorkerCommand : public GoldMineCommand
{
public:
    FBSendWorkerCommand();
};

/** A worker for a friend's mine. */
class FBMineHelpCommand : public GoldMineCommand
{
public:
    FBMineHelpCommand(int server, const std::string& gUid, const std::string& fbName);
};

/** Who has helped. */
class MineHelpInfoCommand : public GoldMineCommand
{
public:
    MineHelpInfoCommand();
};

/** The player has shared something. */
class FeedRecordCommand : public GoldMineCommand
{
public:
    explicit FeedRecordCommand(const std::string& key);
};

/** Confirms invitations to these users of the social network. A refusal is shown and calls no callback. */
class FBCheckRequestCommand : public CommandBase
{
public:
    explicit FBCheckRequestCommand(const std::string& ids);
};

/** This user of the social network has invited the player. */
class InviteFBIdAcceptCommand : public GoldMineCommand
{
public:
    explicit InviteFBIdAcceptCommand(const std::string& fbId);
};
