/*
 * Copies stamina figures from replies into the shared `staminaHelp` record and then posts a
 * notice, so that listeners read the record and not the reply. Buying and asking for help each
 * change their own counter there and post the same notice as the full reply. The list of help
 * requests goes another way: its open entries are counted for `AllianceManager`, and the params
 * themselves travel with the notice.
 */
#include "Net/command/StaminaCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/AllianceManager.h"
#include "controller/WorldController.h"
#include "engine/base/ValueArray.h"
#include "model/GlobalData.h"
#include "view/popup/hud/UIComponent.h"

namespace
{
/** Requests of others that the player has not answered yet. */
int countOpenRequests(const ValueArray* requests, const std::string& player)
{
    // For player A, with requests from A, from B with A among the helpers, and from C with only B
    // among them, the result is 1: only C's is still open to him.
    int count = 0;
    for (const ValueDict* request : recordsOf(requests))
    {
        if (request->getText("senderId") == player)
            continue;
        const ValueArray* helpers = request->getArray("record");
        bool isAnswered = false;
        // A request without a "record" has no helpers yet, so it counts as open.
        for (int j = 0; helpers && j < helpers->count(); ++j)
            isAnswered = isAnswered || helpers->getText(j) == player;
        count += isAnswered ? 0 : 1;
    }
    return count;
}
} // namespace

void StaminaInfoCommand::take(ValueDict* params)
{
    StaminaHelp& help = GlobalData::shared()->staminaHelp;
    help.buy_stamina_max_cnt = params->getInt("buy_stamina_max_cnt");
    help.cur_stamina_cnt = params->getInt("cur_stamina_cnt");
    help.max_help_cnt = params->getInt("max_help_cnt");
    help.cur_help_cnt = params->getInt("cur_help_cnt");
    help.value = params->getInt("value");
    help.cost = params->getInt("cost");
    help.stamina = params->getInt("stamina");
    params->read("iswaithelp", help.iswaithelp);
    params->read("nowcount", help.nowcount);
    params->read("maxcount", help.maxcount);
    post(updateStaminaInfo);
}

void StaminaBuyCommand::take(ValueDict* params)
{
    // The reply may lack "stamina"; the gold and the count of purchases are still taken then.
    if (const ValueDict* stamina = params->getDict("stamina"))
        WorldController::getInstance()->resetStaime(stamina);
    UIComponent::getInstance()->updateGold(params->getInt("remain_gold"));
    GlobalData::shared()->staminaHelp.cur_stamina_cnt = params->getInt("cur_cnt");
    hint("7100203");
    post(StaminaInfoCommand::updateStaminaInfo);
}

void StaminaBuyCommand::refuse(const std::string& code, ValueDict* params)
{
    // These two codes show a text under another key first; the base then gets the refusal with its
    // own code, as it does for all others.
    if (code == "115493")
        showError("123", textHint);
    else if (code == "E100001")
        showError("104912", textHint);
    CommandBase::refuse(code, params);
}

void StaminaAllianceHelpCommand::take(ValueDict* params)
{
    // The same key, "cur_cnt", counts helps here but purchases in `StaminaBuyCommand`, so the two
    // must go to different fields.
    GlobalData::shared()->staminaHelp.cur_help_cnt = params->getInt("cur_cnt");
    hint("7100200");
    post(StaminaInfoCommand::updateStaminaInfo);
}

void StaminaAllianceHelpShowCommand::take(ValueDict* params)
{
    takeHelpList(params);
}

void StaminaAllianceHelpShowCommand::takeHelpList(ValueDict* params)
{
    // The empty list is put into the params themselves, because they also go out with the notice
    // below, whose listeners then find "helps" present.
    if (!params->getArray("helps"))
        params->set("helps", ValueArray::create()); // there are none
    AllianceManager::getInstance()->staminaRequests =
        countOpenRequests(params->getArray("helps"), player().uid);
    post(AllianceManager::helpNumChange);
    // The number is stored and announced for a player outside an alliance too; only the list
    // itself needs membership.
    if (player().isInAlliance())
        post(helpList, params);
}

AllianceStaminaHelpComamnd::AllianceStaminaHelpComamnd(const std::string& requestUuid)
    : OneWayCommand("alliance.stamina.help")
{
    putParam("uuid", requestUuid);
}
