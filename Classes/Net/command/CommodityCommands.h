#pragma once

#include "Net/command/CommandBase.h"

// The mysterious merchant. What a reply says goes to the `CommodityController`; an error has no notice.

class CommodityCommand : public CommandBase
{
protected:
    explicit CommodityCommand(const std::string& key) : CommandBase(key, {.needsParams = true}) {}
    void take(ValueDict* params) override;
};

/** After a lost reply he may be gone, with the goods that his view still offers. */
class CommodityOrder : public CommodityCommand
{
public:
    void handleNoReply() override;

protected:
    using CommodityCommand::CommodityCommand;
};

class CommodityGetCommand : public CommodityCommand
{
public:
    /** 0 refreshes the stall, 1 says that the player tapped it. */
    explicit CommodityGetCommand(int type);

private:
    void take(ValueDict* params) override;
};

class CommodityBuyCommand : public CommodityOrder
{
public:
    explicit CommodityBuyCommand(const std::string& offerId);

private:
    void take(ValueDict* params) override;
};

class CommodityBanishCommand : public CommodityOrder
{
public:
    /** 0 sends the merchant away, 1 calls him at once, for gold. */
    explicit CommodityBanishCommand(int type);

private:
    void take(ValueDict* params) override;
};
