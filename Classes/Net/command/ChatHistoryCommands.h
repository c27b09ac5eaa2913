#pragma once

#include "Net/command/CommandBase.h"

#include <map>

// What was written before.

/** A page of a channel, by how many messages are newer than its ends. */
class GetChatCommand : public CommandBase
{
public:
    GetChatCommand(int type, int start, int end);
    void handleNoReply() override;

private:
    void takeAnswer(ValueDict* params) override;
    /** False for a whole page of which nothing has joined the list. */
    bool takeMessages(ValueDict* params) const;

    const int m_type;
    const int m_start;
    const int m_end;
};

/** Messages by their numbers, for the native window. The type is one of its channels. */
class GetMsgBySeqIdCommand : public CommandBase
{
public:
    GetMsgBySeqIdCommand(int start, int end, int type, const std::string& id);

private:
    void take(ValueDict* params) override;
    ValueArray* takePage(const ValueArray* page) const;

    const int m_start;
    const int m_end;
    const int m_type;
    const std::string m_id; // of the thread or room
};

/** What is new in each channel since the window's last message of it. */
class GetNewMsgCommand : public CommandBase
{
public:
    /** Ids with sequence numbers, as in "id|7,other|12". */
    explicit GetNewMsgCommand(const std::string& summary);

private:
    void take(ValueDict* params) override;

    std::map<std::string, int> m_requestSeqIds;
};
