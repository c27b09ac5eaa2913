#pragma once

#include "Net/command/CommandBase.h"
#include "model/QueueInfo.h"

class QueueController;

/**
 * What was asked of a queue. It outlives its command: a reply may still come after the game has given up
 * waiting and put everything back.
 */
class QueueRequest : public RefObject
{
public:
    using Take = void (QueueController::*)(ValueDict* params);

    QueueRequest(std::string command, const QueueInfo& queue, Take take);
    /** Not when the reply names another queue, or has come before. */
    bool isAnsweredBy(ValueDict* params) const;
    void takeReply(ValueDict* params);
    void loseReply(RefObject* result);

    const std::string command;
    const QueueInfo queue; // as it was before
    // Of a speed-up
    std::string itemId;
    int itemCount = 0;
    bool hasEndedHere = false; // the job ended at once, without waiting for the server

private:
    /** Whether the queue has begun another job since this was asked about its last. */
    bool isOvertaken() const;
    void fail();

    const Take m_take;
    bool m_hasFailed = false;
};

class QueueCommand : public CommandBase
{
public:
    bool handleRecieve(ValueDict* reply) override;

protected:
    QueueCommand(const std::string& key, const QueueInfo& queue, QueueRequest::Take take);

    CCSafeObject<QueueRequest> m_request;
};

/** A new queue, which is known by its uuid only. */
class QueueOpenCommand : public QueueCommand
{
public:
    explicit QueueOpenCommand(const std::string& uuid);
};

/** Shortens a queue's job with items or with gold. */
class QueueCCDCommand : public QueueCommand
{
public:
    QueueCCDCommand(const QueueInfo& queue, const std::string& itemUuid, int gold);
    /** What comes back when the server does not shorten the job. */
    void setCost(const std::string& itemId, int count, bool hasEndedHere);
};

/** A job's time is over. */
class QueueFinishCommand : public QueueCommand
{
public:
    explicit QueueFinishCommand(const QueueInfo& queue);
};

class QueueCancelCommand : public QueueCommand
{
public:
    explicit QueueCancelCommand(const QueueInfo& queue);
};

class QueueRentCommand : public QueueCommand
{
public:
    QueueRentCommand(const QueueInfo& queue, int seconds);
};

/** How the making of materials stands. */
class QueueRefreshCommand : public QueueCommand
{
public:
    QueueRefreshCommand();
};
