/*
 * Sends the requests about the merchant and passes successes to `CommodityController`. Each `take`
 * first calls the shared one, so the banish count is up to date before the controller handles the
 * rest. The manner names no callback, so an answer runs none; a lost reply still runs the fail
 * callback.
 */
#include "Net/command/CommodityCommands.h"

#include "Net/push/SessionPushes.h"
#include "controller/CommodityController.h"

void CommodityCommand::take(ValueDict* params)
{
    params->read("banishCnt", CommodityController::getInstance()->m_banishCount);
}

// The stall is asked for anew before the base method tells the fail callback and reports the lost
// order.
void CommodityOrder::handleNoReply()
{
    if (!hasSessionEnded()) // a question would connect anew
        (new CommodityGetCommand(CommodityController::refresh))->sendAndRelease();
    CommodityCommand::handleNoReply();
}

CommodityGetCommand::CommodityGetCommand(int type) : CommodityCommand("mysterious.get.info")
{
    putParam("type", type);
    // `once` comes after `putParam`, and sets the check before `send` could take one from the
    // order table.
    if (type == CommodityController::stallTapped) // it opens his panel; the others look whether he is there
        once();
}

void CommodityGetCommand::take(ValueDict* params)
{
    CommodityCommand::take(params);
    // A reply without "mysterious" changes only the banish count.
    if (ValueDict* state = params->getDict("mysterious"))
        CommodityController::getInstance()->initCommodity(params->getInt("type"), state);
}

CommodityBuyCommand::CommodityBuyCommand(const std::string& offerId) : CommodityOrder("mysterious.buy.item")
{
    putParam("itemId", offerId);
}

void CommodityBuyCommand::take(ValueDict* params)
{
    CommodityCommand::take(params);
    CommodityController::getInstance()->buyCommodity(params);
}

CommodityBanishCommand::CommodityBanishCommand(int type) : CommodityOrder("mysterious.banish")
{
    putParam("type", type);
}

void CommodityBanishCommand::take(ValueDict* params)
{
    CommodityCommand::take(params);
    // Here the params themselves are the state, and the type is fixed, whichever one was sent.
    CommodityController::getInstance()->initCommodity(CommodityController::sentAwayOrCalled, params);
}
