/*
 * Turns the server's day over and tells whether a time belongs to it, all by `nextDayTime`, the
 * server time at which the present day ends. `beginNextDay` moves that time on, then renews the
 * daily state, and posts its notices last, so that listeners find the new day's data.
 */
#include "model/ServerDay.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/AllianceManager.h"
#include "controller/ChristmasActController.h"
#include "controller/DailyActiveController.h"
#include "controller/PortActController.h"
#include "model/GlobalData.h"
#include "model/MonthCardInfo.h"

static constexpr double day = 86400;

void beginNextDay()
{
    GlobalData* global = GlobalData::shared();
    const int now = serverTime();
    if (global->nextDayTime <= 0 || global->nextDayTime > now)
        return;
    // Catches up on several days at once: with 1000 and a present time of 180000 it ends at
    // 260200. The resets below still run once, and further calls return early until that time.
    while (global->nextDayTime <= now)
        global->nextDayTime += day;
    for (auto& [id, card] : global->monthCards)
        card.resetCard();
    global->playerInfo.allianceSignRewardLog.clear();
    if (DailyActiveController::shared()->getHasInit())
        DailyActiveController::shared()->resetAllData();
    PortActController* port = PortActController::getInstance();
    if (port->m_newPlayerRewards.contains(port->m_newPlayerDay + 1))
        port->m_newPlayerSignIn = 0; // none opens after the last one
    port->m_isValid = port->m_isVipValid = 0;
    port->m_dayChanged = true;
    ChristmasActController::getInstance()->m_dayChanged = true;
    AllianceInfo::own().hasTaxReward = AllianceInfo::own().selfTileNum > 0 ? 1 : 0;
    post(AllianceManager::helpNumChange); // it counts the sign-in and the tax, which are open again
    post(newDay);
}

bool isToday(double seconds)
{
    const double tomorrow = GlobalData::shared()->nextDayTime;
    // Midnight itself belongs to the day that it begins, not to the one that it ends.
    return seconds >= tomorrow - day && seconds < tomorrow;
}

bool isJustAfterMidnight()
{
    const double tomorrow = GlobalData::shared()->nextDayTime;
    const int now = serverTime();
    // `beginNextDay` may be due.
    return tomorrow > 0 && (now >= tomorrow || now < tomorrow - day + 60);
}
