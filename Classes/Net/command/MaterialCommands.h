#pragma once

#include "Net/command/CommandBase.h"
#include "model/QueueInfo.h"

// The workshop, which makes materials one after the other. What a reply says goes to the `ToolController`.

class ToolCreateCommand : public CommandBase
{
public:
    explicit ToolCreateCommand(int itemId);
    bool handleRecieve(ValueDict* reply) override;
};

/** A finished job that is shown as collected while the server is asked for what it has made. */
class MaterialCollection : public RefObject
{
public:
    explicit MaterialCollection(const std::string& queueUuid);
    /** The server has refused, or was not heard of: it can be collected again. */
    void giveBack(RefObject* result = nullptr);
    /** It was collected after all. */
    void end() const;

private:
    QueueInfo m_job;
};

class ToolHavestCommand : public CommandBase
{
public:
    explicit ToolHavestCommand(const std::string& queueUuid);
    bool handleRecieve(ValueDict* reply) override;

private:
    CCSafeObject<MaterialCollection> m_collection;
};

/** One more place for jobs that wait. */
class ToolQueueAddCommand : public CommandBase
{
public:
    explicit ToolQueueAddCommand(int num);
    bool handleRecieve(ValueDict* reply) override;
};

/** Takes a job out that waits; the first one is 1. */
class ToolQueueCancelCommand : public CommandBase
{
public:
    explicit ToolQueueCancelCommand(int index);
    bool handleRecieve(ValueDict* reply) override;
};
