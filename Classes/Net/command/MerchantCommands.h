#pragma once

#include "Net/command/CommandBase.h"

class VoidCallback;

// The travelling merchant. What a reply says goes to the `ToolController`.

/** The offers of the moment. */
class ToolMerchantGetCommand : public CommandBase
{
public:
    ToolMerchantGetCommand() : ToolMerchantGetCommand("hot.item.v2.get") {}

protected:
    explicit ToolMerchantGetCommand(const char* key) : CommandBase(key) {}

private:
    void takeAnswer(ValueDict* params) override;
};

/** Other offers, for gold. */
class ToolMerchantRefreshCommand : public ToolMerchantGetCommand
{
public:
    ToolMerchantRefreshCommand() : ToolMerchantGetCommand("hot.item.refresh") {}
};

class ToolMerchantBuyCommand : public CommandBase
{
public:
    ToolMerchantBuyCommand(const std::string& itemId, int itemNum, int price, int priceType, int num,
                           VoidCallback* onDone);

private:
    void takeAnswer(ValueDict* params) override;
    int findOrdered() const;

    const int m_itemId;
    const int m_itemNum;
    const CCSafeObject<VoidCallback> m_onDone;
};
