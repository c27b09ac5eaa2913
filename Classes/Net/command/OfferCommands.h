#pragma once

#include "Net/command/CommandBase.h"

#include <string>

/** All packs of the gold store, in place of those that it has. */
class GoldExchangeInfoCommand : public CommandBase
{
public:
    GoldExchangeInfoCommand();
    bool handleRecieve(ValueDict* reply) override;
};

/** Takes a month card's reward of the day. */
class MonthCardRewardCommand : public CommandBase
{
public:
    explicit MonthCardRewardCommand(const std::string& itemId);
    bool handleRecieve(ValueDict* reply) override;

private:
    const std::string m_itemId;
};

/** The random gift pack. */
class RandGiftInfoCommod : public CommandBase
{
public:
    RandGiftInfoCommod();
    bool handleRecieve(ValueDict* reply) override;
};

/** Has the random gift drawn. */
class RandGiftRandCommod : public CommandBase
{
public:
    RandGiftRandCommod();
    bool handleRecieve(ValueDict* reply) override;
};

/** How many of the limited gift are left, and for how long. Calls no callback for its reply. */
class RequestLimitNumCommand : public CommandBase
{
public:
    RequestLimitNumCommand();
    bool handleRecieve(ValueDict* reply) override;
};
