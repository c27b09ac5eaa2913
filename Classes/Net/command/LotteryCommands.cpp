/*
 * Sends the lottery's moves and brings the answers into the shared lottery and resource data. A
 * move takes its `times` from the controller's info when it is built; the answer renews that info
 * and the totals, passes through the controller and goes out as the notice of its mode. Answer and
 * time-out both take back the controller's sending flag.
 */
#include "Net/command/LotteryCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "controller/LotteryController.h"
#include "model/GlobalData.h"

/** What is left of the gold, and of the lottery's own coin under that key. */
static void takeTotals(const ValueDict* totals, const char* key, int ResourceInfo::*coins)
{
    GlobalData* global = GlobalData::shared();
    // The caller picks the coin by a member pointer, so chips and diamonds share this code. The
    // resource notice hangs on the gold: a new coin total alone posts none.
    totals->read(key, global->resourceInfo.*coins);
    if (totals->read("gold", global->playerInfo.gold))
        post(ResourceInfo::resourcesUpdate);
}

LotteryActCommand::LotteryActCommand(int position, int useGold, int mode)
    : CommandBase("lottery.start"), m_position(position), m_mode(mode)
{
    const LotteryActInfo& info = LotteryController::shared()->m_actInfo;
    putParam("type", std::to_string(mode));
    putParam("super", "0");
    putParam("position", std::to_string(position));
    putParam("times", std::to_string(mode == LotteryActInfo::cards ? info.times2 : info.times1));
    putParam("useGold", std::to_string(useGold));
}

void LotteryActCommand::takeAnswer(ValueDict* params)
{
    LotteryController* lottery = LotteryController::shared();
    lottery->setSendCMD(false);
    // A refusal doesn't end here: the reply still goes to the handler of its mode, whose notice
    // carries the code.
    if (const std::string code = params->getText("errorCode"); !code.empty())
        showError(code);
    params->read("times1", lottery->m_actInfo.times1);
    params->read("times2", lottery->m_actInfo.times2);

    if (m_mode == LotteryActInfo::wheel)
        handleRecieve1(params);
    else if (m_mode == LotteryActInfo::cards)
        handleRecieve2(params);
}

void LotteryActCommand::handleRecieve1(ValueDict* params)
{
    takeTotals(params->dict("resource"), "chip", &ResourceInfo::chip);
    LotteryController::shared()->lotteryActCmdBack(params);
    post(LotteryController::spinEnded, NetResult::createWithSuccess(params));
}

void LotteryActCommand::handleRecieve2(ValueDict* params)
{
    takeTotals(params->dict("resource"), "diamond", &ResourceInfo::diamond);
    // The card's place comes from the request and must be in the reply before the controller and
    // the listeners get it.
    params->set("position", std::to_string(m_position));
    LotteryController::shared()->lotteryAct2CmdBack(params);
    post(LotteryController::cardTurned, NetResult::createWithSuccess(params));
}

void LotteryActCommand::handleNoReply()
{
    LotteryController::shared()->setSendCMD(false);
    post(m_mode == LotteryActInfo::cards ? LotteryController::cardTurned : LotteryController::spinEnded,
         NetResult::create(NetResult::noReply, nullptr));
    CommandBase::handleNoReply();
}

void LotteryBuyCmd::takeAnswer(ValueDict* params)
{
    if (const std::string code = params->getText("errorCode"); !code.empty())
        showError(code);
    // These totals lie in the reply itself, not under "resource".
    takeTotals(params, "chip", &ResourceInfo::chip);
    post(LotteryController::chipsBought, params);
}
