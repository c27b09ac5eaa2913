#include "Net/command/MerchantCommands.h"

#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"

ToolMerchantGetCommand::ToolMerchantGetCommand(const char* key) : CommandBase(key)
{
    setFailCallback(ObjectCallback::create(ToolController::getInstance(), &ToolController::merchantListLost));
}

bool ToolMerchantGetCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ValueDict* params = paramsOf(reply);
    if (params->has("errorCode"))
    {
        ToolController::getInstance()->merchantListLost();
        return true;
    }
    ToolController::getInstance()->takeMerchantList(params);
    callSuccess(NetResult::createWithSuccess(params));
    return true;
}

ToolMerchantBuyCommand::ToolMerchantBuyCommand(const std::string& itemId, int itemNum, int price,
                                               int priceType, int num)
    : CommandBase("hot.item.v2.buy"), m_itemId(static_cast<int>(integerOf(itemId))), m_itemNum(itemNum)
{
    putParam("itemId", itemId);
    putParam("itemNum", itemNum);
    putParam("price", price);
    putParam("priceType", priceType);
    putParam("num", num);
}

/** Not by the late reply to the purchase of another offer, nor by one that has come before. */
bool ToolMerchantBuyCommand::isAnsweredBy(const ValueDict* params) const
{
    auto* tools = ToolController::getInstance();
    const MerchantToolInfo* offer = tools->findMerchantOffer(params->getDict("hotItem"));
    const bool isOther = offer && (offer->itemId != m_itemId || offer->itemNum != m_itemNum);
    return params->has("errorCode") || (!isOther && !tools->isMerchantReplyKnown(params));
}

bool ToolMerchantBuyCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply) || !isAnsweredBy(paramsOf(reply)))
        return false;
    ToolController::getInstance()->takeMerchantPurchase(paramsOf(reply));
    ToolController::getInstance()->endPurchase(m_itemId);
    return true;
}
