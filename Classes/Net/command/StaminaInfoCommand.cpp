/*
 * Copies the stamina figures of a reply into the shared `staminaHelp` record, then posts a notice
 * that carries no data, so listeners have to read the record.
 */
#include "Net/command/StaminaInfoCommand.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "model/GlobalData.h"

bool StaminaInfoCommand::handleRecieve(ValueDict* reply)
{
    // The lambda captures nothing and reaches the record through the singleton, so it doesn't
    // depend on this command's own state.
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
                         // Posted last, so that a listener who reads the record at once finds the
                         // figures of this reply and no mixture with older ones.
                         CCSafeNotificationCenter::sharedNotificationCenter()->postNotification(
                             updateStaminaInfo);
                     });
}
