#include "Net/command/CommodityCommands.h"

#include "controller/CommodityController.h"

bool CommodityCommand::handleRecieve(ValueDict* reply)
{
    ValueDict* params = reply->getDict("params");
    if (!params || !checkCmd(reply))
        return false;
    if (!params->getText("errorCode").empty())
        return true;
    params->read("banishCnt", CommodityController::getInstance()->m_banishCount);
    take(params);
    return true;
}

CommodityGetCommand::CommodityGetCommand(int type) : CommodityCommand("mysterious.get.info")
{
    putParam("type", type);
    if (type == CommodityController::stallTapped) // it opens his panel; the others look whether he is there
        once();
}

void CommodityGetCommand::take(ValueDict* params)
{
    if (ValueDict* state = params->getDict("mysterious"))
        CommodityController::getInstance()->initCommodity(params->getInt("type"), state);
}

CommodityBuyCommand::CommodityBuyCommand(const std::string& offerId) : CommodityCommand("mysterious.buy.item")
{
    putParam("itemId", offerId);
    once();
}

void CommodityBuyCommand::take(ValueDict* params)
{
    CommodityController::getInstance()->buyCommodity(params);
}

CommodityBanishCommand::CommodityBanishCommand(int type) : CommodityCommand("mysterious.banish")
{
    putParam("type", type);
    once();
}

void CommodityBanishCommand::take(ValueDict* params)
{
    CommodityController::getInstance()->initCommodity(CommodityController::sentAwayOrCalled, params);
}
