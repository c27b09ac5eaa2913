#pragma once

#include "Net/command/CommandBase.h"

#include <string>

// Players invite others, and are rewarded for it.

/** The player came by an invitation. Every reply is a success. */
class InviteAcceptCommand : public CommandBase
{
public:
    explicit InviteAcceptCommand(const std::string& code);

private:
    void takeAnswer(ValueDict* params) override;
};

class InviteInfoCommand : public CommandBase
{
public:
    InviteInfoCommand() : CommandBase("invite.info", silent) {}
};

/** For having invited that many players. */
class InviteRewardCommand : public CommandBase
{
public:
    explicit InviteRewardCommand(int count);

private:
    void takeAnswer(ValueDict* params) override;
};

/** For the castle of one who was invited. Calls nobody back. */
class InvitedFriendsGerRewardCmd : public CommandBase
{
public:
    InvitedFriendsGerRewardCmd(const std::string& inviteeUid, int rewardLevel);
    bool handleRecieve(ValueDict* reply) override;
};
