/*
 * Keeps the state of the festival and changes it as server replies come in. Each end method copies
 * its part of a reply into the public fields, and most then post a notice so that listeners can
 * read the fields anew. Some start methods matter for the reply that follows: startGetLogin14Day
 * empties the reward table, and startGetSnowActData notes the kind that decides about a second
 * notice. checkActState derives the current phase from the times that endGetActTime has stored.
 */
#include "controller/ChristmasActController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/OnlyOne.h"
#include "Net/Refusal.h"
#include "controller/GCMRewardController.h"
#include "controller/LocalController.h"
#include "controller/RewardController.h"
#include "engine/base/Log.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"

#include <algorithm>

namespace
{
constexpr int loginDays = 14;

OnlyOne<ChristmasActController> instance;

// Books the rewards through RewardController and shows the text it returns; a reply without
// rewards shows nothing.
void takeReward(const ValueDict* reply)
{
    if (ValueArray* rewards = reply->getArray("reward"))
        CCCommonUtils::flyHint("", "", RewardController::getInstance()->retReward(rewards, true));
}
} // namespace

ChristmasActController* ChristmasActController::getInstance()
{
    return instance.get([] { return new ChristmasActController; });
}

void ChristmasActController::purgeData()
{
    instance.end();
}

// Socks

void ChristmasActController::endGetExchangeData(ValueDict* reply, int kind)
{
    // A reply without socks keeps the level, time and rows known so far, while the history is
    // replaced either way. The old rows are cleared so that levels missing from the new list don't
    // linger.
    if (const ValueDict* sock = reply->getDict("sock"))
    {
        m_socks.clear();
        m_sockRefreshTime = worldTimeIn(sock, "refreshTime");
        m_sockLevel = sock->getInt("level");
        for (ValueDict* entry : sock->records("rewards"))
        {
            const SocksExInfo row(entry);
            m_socks[row.level] = row;
        }
    }
    m_history = reply->getText("history");
    if (kind == 1)
        post(socksExchange);
}

void ChristmasActController::endExchange(ValueDict* reply)
{
    if (hintsRefusal(reply))
        return;
    m_sockLevel = reply->getInt("level");
    // Kind 0 keeps endGetExchangeData from posting, as the notice follows below, once the reward
    // is booked. If the reply has socks, their level replaces the one just set.
    if (reply->has("sock"))
        endGetExchangeData(reply, 0);
    takeReward(reply);
    post(socksExchange);
}

void ChristmasActController::pushSocksMsg(ValueDict* params)
{
    if (params->has("msg"))
        m_history += "|" + params->getText("msg");
    ValueArray* rewards = params->getArray("rewards");
    if (!rewards)
        return;
    // This call gets the whole list; the loop below merely adds a hint with icon and name for each
    // item, and skips the other reward types.
    GCMRewardController::getInstance()->retReward2(rewards, false);
    for (const ValueDict* reward : recordsOf(rewards))
    {
        if (reward->getInt("type") != RewardController::goods)
            continue;
        const std::string itemId = reward->dict("value")->getText("itemId");
        CCCommonUtils::flyHintWithDefault(CCCommonUtils::getIcon(itemId), "",
                                          localText("104913", {CCCommonUtils::getNameById(itemId)}));
    }
}

// The log-in rewards

void ChristmasActController::endGetLogin14Day(ValueDict* reply)
{
    LOG_INFO("test");
    if (!reply)
        return;
    m_loginDay = reply->getInt("currentDay");
    m_isValid = reply->getInt("isValid");
    m_dayChanged = false;
    // Days are written over one by one and not cleared here. Old days go away when
    // startGetLogin14Day is called before the request.
    for (const ValueDict* day : reply->records("loginReward"))
        m_loginRewards[day->getInt("day")] = day->getArray("reward");
}

void ChristmasActController::endGetLogin14RD(ValueDict* reply)
{
    LOG_INFO("get login day rd");
    if (hintsRefusal(reply))
        return;
    // Holds the day within the fourteen: a reply of 15 is kept, and posted, as 14.
    m_loginDay = std::min(reply->getInt("day"), loginDays);
    takeReward(reply);
    m_isValid = 1;
    post(loginRewardTaken, m_loginDay);
}

// Snowballs

void ChristmasActController::endGetSnowActData(ValueDict* reply)
{
    GlobalData* global = GlobalData::shared();
    reply->read("goldCostRecover", m_goldCostRecover);
    reply->read("maxThrowCount", m_maxThrowCount);
    if (const ValueDict* ball = reply->getDict("snowBall"))
    {
        ball->read("todayThrowCount", m_todayThrowCount);
        ball->read("curLevel", m_snowLevel);
    }
    reply->read("refreshTime", m_snowRefreshTime);
    reply->read("goldThrowMultiply", m_goldThrowMultiply);
    reply->read("goldCostThrow", m_goldCostThrow);
    reply->read("resourceType", m_resourceType);
    reply->read("resourceNum", m_resourceNum);
    reply->read("free", m_freeThrows);
    if (ValueDict* resources = reply->getDict("resource"))
        global->resourceInfo.setResourceData(resources);
    // The player's gold is changed before the notice goes out, so that its listeners find the new
    // amount.
    if (reply->read("remainGold", m_remainGold))
    {
        global->playerInfo.gold = m_remainGold;
        post(ResourceInfo::resourcesUpdate);
    }
    reply->read("m_exp", m_exp);
    if (const ValueArray* highestFirst = reply->getArray("expArr"))
    {
        // The reply lists the highest level first, the array the lowest. With five levels, entry 0
        // takes the reply's item 4 and entry 4 its item 0.
        const auto levels = static_cast<int>(m_levelExp.size());
        for (int i = 0; i < levels; ++i)
            m_levelExp[i] = highestFirst->getInt(levels - 1 - i);
    }
    post(snowEnd);
    if (m_snowRequestKind == 1)
        post(dataInit, 2);
    // Reset so that a later reply without a new start of kind 1 posts snowEnd alone.
    m_snowRequestKind = 0;
}

// The calendar

void ChristmasActController::endGetActTime(ValueDict* reply)
{
    // Names missing from the reply keep the time they had.
    for (const char* name :
         {"entireStartPreviewTime", "snowBallStartPreviewTime", "snowBallStartTime", "snowBallEndTime",
          "checkInStartTime", "checkInEndTime", "sockStartTime", "sockEndTime", "entireEndPreviewTime"})
        if (reply->has(name))
            m_timeWindows[name] = worldTimeIn(reply, name);
    LOG_INFO("test");
}

int ChristmasActController::getWindow(const std::string& name) const
{
    // Looked up with find, since the index operator would add the missing name. An unknown time is
    // 0 and thus counts as long past.
    const auto found = m_timeWindows.find(name);
    return found == m_timeWindows.end() ? 0 : found->second;
}

int ChristmasActController::checkActState()
{
    const int now = worldTime();
    int phase = 1;
    // The order is that of the phases: counting stops at the first time still ahead. Between
    // checkInStartTime and snowBallStartPreviewTime two bounds are passed, which gives phase 3.
    // With no times stored, all six count as passed and the result is 7.
    for (const char* phaseEnd : {"entireStartPreviewTime", "checkInStartTime", "snowBallStartPreviewTime",
                                 "snowBallStartTime", "entireEndPreviewTime", "checkInEndTime"})
    {
        if (now < getWindow(phaseEnd))
            break;
        ++phase;
    }
    return phase;
}
