#pragma once

#include "Net/command/CommandBase.h"

// The workshop, which makes materials one after the other. What a reply says goes to the `ToolController`.

class ToolCreateCommand : public CommandBase
{
public:
    explicit ToolCreateCommand(int itemId);
    void handleNoReply() override;

private:
    void takeAnswer(ValueDict* params) override;
};

class ToolHavestCommand : public CommandBase
{
public:
    explicit ToolHavestCommand(const std::string& queueUuid);

private:
    void takeAnswer(ValueDict* params) override;
};

/** One more place for jobs that wait. */
class ToolQueueAddCommand : public CommandBase
{
public:
    explicit ToolQueueAddCommand(int num);

private:
    void takeAnswer(ValueDict* params) override;
};

/** Takes a job out that waits; the first one is 1. */
class ToolQueueCancelCommand : public CommandBase
{
public:
    explicit ToolQueueCancelCommand(int index);

private:
    void takeAnswer(ValueDict* params) override;
};
