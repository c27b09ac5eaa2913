#pragma once

#include "Net/command/AllianceCommand.h"

// The alliance's shop. A success is a notice named as the request's key, after a purchase with the item's id.

class AllianceShopShowCommand : public AllianceCommand
{
public:
    static constexpr const char* received = "al.shop.show";

    AllianceShopShowCommand();

private:
    void take(ValueDict* params) override;
};

/** Stocks the shop, for the alliance's points. */
class AllianceShopLeaderBuyCommand : public AllianceCommand
{
public:
    static constexpr const char* stocked = "al.shop.buy.al";

    AllianceShopLeaderBuyCommand(const std::string& goodsId, int num);
    void handleNoReply() override;

private:
    void take(ValueDict* params) override;
    void refuse(const std::string& code, ValueDict* params) override;
};

/** Buys from the stock, for the player's own points. */
class AllianceShopUserBuyCommand : public AllianceCommand
{
public:
    static constexpr const char* bought = "al.shop.buy.usr";

    AllianceShopUserBuyCommand(const std::string& goodsId, int num);

private:
    void take(ValueDict* params) override;
};
