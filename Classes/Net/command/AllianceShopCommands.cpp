/*
 * Shows the alliance's shop and buys in it, for the alliance or for the player himself. Answers
 * are first written to the tools' allianceStock and the player's own AllianceInfo, then notices go
 * out under the command's own key, and the hints about a purchase come last. The leader's purchase
 * updates alliancepoint, the player's own accPoint.
 */
#include "Net/command/AllianceShopCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/LocalController.h"
#include "controller/PortActController.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "model/AllianceInfo.h"
#include "model/ToolInfo.h"
#include "view/popup/store/StoreBuyConfirmDialog.h"

namespace
{
void tellBought(const char* text, int itemId, int count)
{
    std::string what = toolOf(itemId).getName();
    // A single piece is named without a number; 3 pieces add " × 3".
    if (count > 1)
        what += " × " + std::to_string(count);
    CCCommonUtils::flyHintWithDefault(CCCommonUtils::getIcon(std::to_string(itemId)), "",
                                      localText(text, {what}));
}

// Wraps the purchase as a list of one reward, since flyToolReward takes an array: item 7 bought 3
// times becomes a "value" with itemId "7" and rewardAdd "3", both as text.
void flyBought(int itemId, int count)
{
    ValueDict* value = ValueDict::create();
    value->set("itemId", std::to_string(itemId));
    value->set("rewardAdd", std::to_string(count));
    ValueDict* reward = ValueDict::create();
    reward->set("value", value);
    ValueArray* rewards = ValueArray::create();
    rewards->add(reward);
    PortActController::getInstance()->flyToolReward(rewards, true);
}
} // namespace

AllianceShopShowCommand::AllianceShopShowCommand() : AllianceCommand("al.shop.show", {.error = codeDialog}) {}

void AllianceShopShowCommand::take(ValueDict* params)
{
    // Only listed goods are touched; a tool missing from the answer keeps its earlier stock.
    for (const ValueDict* goods : params->records("goods"))
        toolOf(goods->getInt("goodsId")).allianceStock = goods->getInt("count");
    AllianceInfo::own().alliancepoint = params->getInt("alliancePoint");
    post(getCommand());
}

AllianceShopLeaderBuyCommand::AllianceShopLeaderBuyCommand(const std::string& goodsId, int num)
    : AllianceCommand("al.shop.buy.al", {.error = textDialog})
{
    putParam("goodsId", goodsId);
    putParam("num", num);
}

void AllianceShopLeaderBuyCommand::take(ValueDict* params)
{
    const int itemId = params->getInt("goodsId");
    // In the answer "num" is the new stock, while the request's "num", used for the hint below, is
    // the number bought.
    toolOf(itemId).allianceStock = params->getInt("num");
    AllianceInfo::own().alliancepoint = params->getInt("alliancePoint");
    post(getCommand(), getData()->getInt("goodsId"));
    post(StoreBuyConfirmDialog::bought);
    tellBought("115829", itemId, getData()->getInt("num"));
}

void AllianceShopLeaderBuyCommand::refuse(const std::string& code, ValueDict* params)
{
    AllianceCommand::refuse(code, params);
    // A refusal and a missing reply post the same notice, so a listener need not tell them apart.
    post(StoreBuyConfirmDialog::allianceBuyFailed);
}

void AllianceShopLeaderBuyCommand::handleNoReply()
{
    post(StoreBuyConfirmDialog::allianceBuyFailed);
    AllianceCommand::handleNoReply();
}

AllianceShopUserBuyCommand::AllianceShopUserBuyCommand(const std::string& goodsId, int num)
    : AllianceCommand("al.shop.buy.usr", {.error = textDialog})
{
    putParam("goodsId", goodsId);
    putParam("num", num);
}

void AllianceShopUserBuyCommand::take(ValueDict* params)
{
    AllianceInfo::own().accPoint = params->getInt("point");
    ValueDict* goods = params->dict("goods");
    const int itemId = goods->getInt("itemId");
    // A negative number leaves the known stock as it was, while 0 is stored as sold out.
    if (const int stock = params->getInt("num"); stock >= 0)
        toolOf(itemId).allianceStock = stock;
    toolOf(itemId).SetInfoFromServer(goods, false);
    // Listeners get the goodsId that was asked for; the tool itself was found by the answer's
    // itemId.
    post(getCommand(), getData()->getInt("goodsId"));
    const int count = getData()->getInt("num");
    tellBought("104918", itemId, count);
    flyBought(itemId, count);
}
