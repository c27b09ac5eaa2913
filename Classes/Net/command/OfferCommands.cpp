#include "Net/command/OfferCommands.h"

#include "engine/base/Log.h"

MonthCardRewardCommand::MonthCardRewardCommand(const std::string& itemId)
    : CommandBase("mCard.reward"), m_itemId(itemId)
{
    putParam("itemId", itemId);
}

bool MonthCardRewardCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}

RandGiftInfoCommod::RandGiftInfoCommod() : CommandBase("req.randgift.info") {}

bool RandGiftInfoCommod::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}
