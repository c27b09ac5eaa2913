#pragma once

#include "Net/command/CommandBase.h"
#include "Net/command/PaysAhead.h"

class QueueController;

/** What is asked of a queue. The reply goes to the `QueueController`; a refusal changes nothing. */
class QueueCommand : public CommandBase
{
protected:
    using Take = void (QueueController::*)(ValueDict* params);

    QueueCommand(const std::string& key, Take take);
    void takeAnswer(ValueDict* params) override;

private:
    const Take m_take;
};

class QueueOpenCommand : public QueueCommand
{
public:
    explicit QueueOpenCommand(const std::string& uuid);
};

/** Shortens a queue's job with items or with gold. */
class QueueCCDCommand : public QueueCommand, public PaysAhead
{
public:
    /** The building that the game already shows with the shorter time; 0 for another kind of job. */
    QueueCCDCommand(const std::string& uuid, const std::string& itemUuid, int gold, int buildKey = 0);
    /** Whether one for that queue waits for its answer: until then the queue has its old time. */
    static bool isUnderWay(const std::string& uuid);
    /** The same for who is about to pay for the rest of it: he hears why he has to wait. */
    static bool delaysPayment(const std::string& uuid);
    void handleNoReply() override;

private:
    void takeAnswer(ValueDict* params) override;

    const int m_buildKey;
};

/** A job's time is over. */
class QueueFinishCommand : public QueueCommand
{
public:
    explicit QueueFinishCommand(const std::string& uuid);
};

class QueueCancelCommand : public QueueCommand
{
public:
    explicit QueueCancelCommand(const std::string& uuid);
};

class QueueRentCommand : public QueueCommand
{
public:
    QueueRentCommand(const std::string& uuid, int seconds);
    void handleNoReply() override;
};

/** How the making of materials stands. */
class QueueRefreshCommand : public QueueCommand
{
public:
    QueueRefreshCommand();
};
