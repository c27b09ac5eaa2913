#pragma once

#include "Net/command/CommandBase.h"

#include <string>

/** All packs of the gold store, in place of those that it has. */
class GoldExchangeInfoCommand : public CommandBase
{
public:
    GoldExchangeInfoCommand();

private:
    void take(ValueDict* params) override;
};

/** Takes a month card's reward of the day. */
class MonthCardRewardCommand : public CommandBase
{
public:
    explicit MonthCardRewardCommand(const std::string& itemId);

private:
    void take(ValueDict* params) override;

    const std::string m_itemId;
};

/** The random gift pack. */
class RandGiftInfoCommod : public CommandBase
{
public:
    RandGiftInfoCommod();

private:
    void take(ValueDict* params) override;
};

/** Has the random gift drawn. */
class RandGiftRandCommod : public CommandBase
{
public:
    RandGiftRandCommod();

private:
    void take(ValueDict* params) override;
};

/** How many of the limited gift are left, and for how long. Calls no callback for its reply. */
class RequestLimitNumCommand : public CommandBase
{
public:
    RequestLimitNumCommand();

private:
    void takeAnswer(ValueDict* params) override;
};
