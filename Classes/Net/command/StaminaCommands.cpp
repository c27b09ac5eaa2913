#include "Net/command/StaminaCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "controller/AllianceManager.h"
#include "engine/base/ValueArray.h"
#include "model/GlobalData.h"

namespace
{
/** Requests of others that the player has not answered yet. */
int countOpenRequests(const ValueArray* requests, const std::string& player)
{
    int count = 0;
    for (int i = 0; requests && i < requests->count(); ++i)
    {
        const auto* request = dynamic_cast<ValueDict*>(requests->get(i));
        if (!request || request->getText("senderId") == player)
            continue;
        const ValueArray* helpers = request->getArray("record");
        bool isAnswered = false;
        for (int j = 0; helpers && j < helpers->count(); ++j)
            isAnswered = isAnswered || helpers->getText(j) == player;
        count += isAnswered ? 0 : 1;
    }
    return count;
}
} // namespace

bool StaminaInfoCommand::handleRecieve(ValueDict* reply)
{
    return takeReply(reply,
                     [](ValueDict* params)
                     {
                         StaminaHelp& help = GlobalData::shared()->staminaHelp;
                         help.buy_stamina_max_cnt = params->getInt("buy_stamina_max_cnt");
                         help.cur_stamina_cnt = params->getInt("cur_stamina_cnt");
                         help.max_help_cnt = params->getInt("max_help_cnt");
                         help.cur_help_cnt = params->getInt("cur_help_cnt");
                         help.cost = params->getInt("cost");
                         help.stamina = params->getInt("stamina");
                         params->read("iswaithelp", help.iswaithelp);
                         params->read("nowcount", help.nowcount);
                         params->read("maxcount", help.maxcount);
                         CCSafeNotificationCenter::sharedNotificationCenter()->postNotification(
                             updateStaminaInfo);
                     });
}

StaminaAllianceHelpShowCommand::StaminaAllianceHelpShowCommand() : CommandBase("al.stamina.showhelp") {}

bool StaminaAllianceHelpShowCommand::handleRecieve(ValueDict* reply)
{
    return takeReply(
        reply,
        [](ValueDict* params)
        {
            PlayerInfo& player = GlobalData::shared()->playerInfo;
            player.allianceInfo.helpcount = countOpenRequests(params->getArray("helps"), player.uid);
            post(AllianceManager::helpNumChange);
            if (player.isInAlliance())
                post("msg_stamina_alliance_help", params);
        },
        noNotice);
}
