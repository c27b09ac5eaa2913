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
                                               int priceType, int num, VoidCallback* onDone)
    : CommandBase("hot.item.v2.buy"), m_itemId(wholeOf(itemId)), m_onDone(onDone)
{
    putParam("itemId", itemId);
    putParam("itemNum", itemNum);
    putParam("price", price);
    putParam("priceType", priceType);
    putParam("num", num);
    once();
}

bool ToolMerchantBuyCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ToolController::getInstance()->takeMerchantPurchase(paramsOf(reply), m_onDone);
    ToolController::getInstance()->endPurchase(m_itemId);
    return true;
}
