#pragma once

#include "Net/command/AllianceCommand.h"

// Members shorten each other's queues.

class AllianceCallHelpCommand : public AllianceCommand
{
public:
    AllianceCallHelpCommand(const std::string& queueId, int qType, const std::string& itemId);
};

class AllianceHelpAllCommand : public AllianceCommand
{
public:
    AllianceHelpAllCommand();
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
    void accept(ValueDict* params) override;
};
