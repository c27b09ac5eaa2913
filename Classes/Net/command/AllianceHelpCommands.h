/*
 * Declares the help requests. Calling for help and helping all undo the sender's advance change
 * when the server refuses or does not reply, hence their handleNoReply; the other two restore
 * nothing.
 */
#pragma once

#include "Net/command/AllianceCommand.h"

// Members shorten each other's queues.

class AllianceCallHelpCommand : public AllianceCommand
{
public:
    AllianceCallHelpCommand(const std::string& queueId, int qType, const std::string& itemId);
    void handleNoReply() override;

private:
    void take(ValueDict* params) override;
    void refuse(const std::string& code, ValueDict* params) override;
    // Sets canHelp again on the queue that this request named.
    void allowAgain();
};

class AllianceHelpAllCommand : public AllianceCommand
{
public:
    AllianceHelpAllCommand();
    void handleNoReply() override;

private:
    void take(ValueDict* params) override;
    void refuse(const std::string& code, ValueDict* params) override;
    void giveBack();

    // The player's alliance when the request was built; giveBack does nothing if he has another by
    // then.
    const std::string m_allianceId;
    const int m_count; // of the requests, which the sender then forgets
};

class AllianceRenderHelpCommand : public AllianceCommand
{
public:
    explicit AllianceRenderHelpCommand(const std::string& helpId);
};

/** The callback gets the open requests. */
class AllianceShowHelpCommand : public AllianceCommand
{
public:
    AllianceShowHelpCommand();

private:
    void take(ValueDict* params) override;
};
