#pragma once

#include "Net/command/CommandBase.h"

#include <string>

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
