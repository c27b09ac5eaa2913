#pragma once

#include "Net/command/CommandBase.h"

#include <map>

// The shell's chat and mail window has a store of its own. These bring it up to date.

/** Everything that is newer than what the window holds, channel by channel. */
class GetNewMailMsgCommand : public CommandBase
{
public:
    /** The summary is the window's: "channel id|sequence id", joined by ",". The time may be empty. */
    GetNewMailMsgCommand(const std::string& channelSummary, const std::string& lastMailUpdateTime);
    bool handleRecieve(ValueDict* reply) override;

private:
    std::map<std::string, int> m_requestSeqIdDic; // the last message that the window has, by channel id
};

/** The mails that have changed since a time. */
class GetUpdateMailCommand : public CommandBase
{
public:
    explicit GetUpdateMailCommand(const std::string& time);
    bool handleRecieve(ValueDict* reply) override;
};

/** The members of the alliance, who can be invited to a chat room. The sender adds "allianceId". */
class GetInviteeCommand : public CommandBase
{
public:
    GetInviteeCommand();
    void onGetAllianceInfoSuccess(ValueDict* params);

private:
    void take(ValueDict* params) override { onGetAllianceInfoSuccess(params); }
};
