#include "Net/command/CommodityCommands.h"

#include "Net/push/SessionPushes.h"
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

void CommodityOrder::handleNoReply()
{
    if (!hasSessionEnded()) // a question would connect anew
        (new CommodityGetCommand(CommodityController::refresh))->sendAndRelease();
    CommodityCommand::handleNoReply();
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

CommodityBuyCommand::CommodityBuyCommand(const std::string& offerId) : CommodityOrder("mysterious.buy.item")
{
    putParam("itemId", offerId);
}

void CommodityBuyCommand::take(ValueDict* params)
{
    CommodityController::getInstance()->buyCommodity(params);
}

CommodityBanishCommand::CommodityBanishCommand(int type) : CommodityOrder("mysterious.banish")
{
    putParam("type", type);
}

void CommodityBanishCommand::take(ValueDict* params)
{
    CommodityController::getInstance()->initCommodity(CommodityController::sentAwayOrCalled, params);
}
