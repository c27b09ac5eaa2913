/*
 * Passes the merchant's offers and purchases from the server's replies to the ToolController. A
 * purchase remembers the item and its number, since the offers or the pressed row may have changed
 * before the answer comes. It then finds its row again and writes it to the shared
 * m_merchantBuyIndex before the controller takes the purchase.
 */
#include "Net/command/MerchantCommands.h"

#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"

#include <algorithm>

void ToolMerchantGetCommand::takeAnswer(ValueDict* params)
{
    // An error leaves the offers as they are, and the success callback is not called.
    if (params->has("errorCode"))
        return;
    ToolController::getInstance()->takeMerchantList(params);
    callSuccess(NetResult::createWithSuccess(params));
}

ToolMerchantBuyCommand::ToolMerchantBuyCommand(const std::string& itemId, int itemNum, int price,
                                               int priceType, int num, VoidCallback* onDone)
    : CommandBase("hot.item.v2.buy"), m_itemId(wholeOf(itemId)), m_itemNum(itemNum), m_onDone(onDone)
{
    putParam("itemId", itemId);
    putParam("itemNum", itemNum);
    putParam("price", price);
    putParam("priceType", priceType);
    putParam("num", num);
}

/** The row that was pressed last, or another one when that was chosen since; 0 when none fits. */
int ToolMerchantBuyCommand::findOrdered() const
{
    const ToolController* tools = ToolController::getInstance();
    const std::vector<MerchantToolInfo>& offers = tools->m_merchantItems;
    const auto isOrdered = [this](const MerchantToolInfo& offer)
    { return offer.itemId == m_itemId && offer.itemNum == m_itemNum; };
    const int pressed = tools->m_merchantBuyIndex;
    // Rows count from 1, so row 3 is offers[2]. The range is tested before the access, and the
    // pressed row wins over an equal one further up.
    if (pressed > 0 && pressed <= static_cast<int>(offers.size()) && isOrdered(offers[pressed - 1]))
        return pressed;
    const auto found = std::ranges::find_if(offers, isOrdered);
    // The offset counts from 0: a match in the second place gives 1 + 1 = 2.
    return found == offers.end() ? 0 : static_cast<int>(found - offers.begin()) + 1;
}

void ToolMerchantBuyCommand::takeAnswer(ValueDict* params)
{
    ToolController* tools = ToolController::getInstance();
    tools->m_merchantBuyIndex = findOrdered();
    tools->takeMerchantPurchase(params, m_onDone);
    tools->endPurchase(m_itemId);
}
