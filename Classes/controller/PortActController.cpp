/*
 * Handles four kinds of reward: for time online, for the daily sign-in, for a new player's first
 * week and from the cargo. For each, a `start` method sends a command, and the matching `end`
 * method takes the answer, renews the state kept here and posts a notice. `parseTimeDiv` has to
 * run before the exchange methods, because its thresholds decide how many levels exist. The time
 * online is stored with the moment it was received, and the present value is worked out from the
 * two.
 */
#include "controller/PortActController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCDevice.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/OnlyOne.h"
#include "Net/Refusal.h"
#include "Net/command/FailureNotice.h"
#include "Net/command/PortCommands.h"
#include "controller/ActivityController.h"
#include "controller/FunBuildController.h"
#include "controller/GCMRewardController.h"
#include "controller/GameController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QuestController.h"
#include "controller/RewardController.h"
#include "controller/RewardKinds.h"
#include "engine/base/Log.h"
#include "model/ServerDay.h"
#include "model/ServerTime.h"

#include <algorithm>

namespace
{
constexpr int mostTimeLevels = 99;
constexpr int newPlayerDays = 7;
constexpr int cargoNoticeId = 89757;
constexpr int cargoNoticeKind = 9;

OnlyOne<PortActController> instance;

void showHint(const std::string& text)
{
    CCCommonUtils::flyHint("", "", text);
}

/** The cargo's goods as rewards to show. */
ValueArray* shownGoods(const ValueArray* goods)
{
    // A record with a `count` of 3 becomes a reward whose `value` holds the same `itemId` and the
    // text "3" as `countString`.
    ValueArray* shown = ValueArray::create();
    for (const ValueDict* item : recordsOf(goods))
    {
        ValueDict* value = ValueDict::create();
        value->set("itemId", item->getText("itemId"));
        value->set("countString", std::to_string(item->getInt("count")));
        ValueDict* reward = ValueDict::create();
        reward->set("value", value);
        shown->add(reward);
    }
    return shown;
}
} // namespace

PortActController* PortActController::getInstance()
{
    return instance.get([] { return new PortActController; });
}

void PortActController::purgeData()
{
    instance.end();
}

// The time online

void PortActController::parseTimeDiv(ValueDict* config)
{
    // Level 1 lies at index 0. Reading stops at the first key that is missing, so k1, k2 and k4
    // give two levels.
    m_timeDiv.clear();
    int minutes = 0;
    for (int level = 1; level <= mostTimeLevels && config->read("k" + std::to_string(level), minutes);
         ++level)
        m_timeDiv.push_back(minutes);
}

// Counts the thresholds already reached by finding the first that is not, so they have to be in
// rising order. With 5, 15 and 30 minutes, 900 seconds reach 300 and 900 but not 1800, which gives
// level 2. Below the first threshold the level is 0, beyond the last it is their number.
int PortActController::getLvByTime(long seconds)
{
    const auto missed =
        std::ranges::find_if(m_timeDiv, [seconds](int minutes) { return minutes * 60LL > seconds; });
    return static_cast<int>(missed - m_timeDiv.begin());
}

int PortActController::getOnlineNow() const
{
    // If 600 seconds were received 90 seconds ago, this gives 690 without asking the server.
    return m_online + (serverTime() - m_onlineStamp);
}

int PortActController::getMaxRwdLv()
{
    return getLvByTime(getOnlineNow());
}

bool PortActController::isNewDay()
{
    // True once the moment of the last received time no longer falls on today.
    return !ActivityController::getInstance()->checkIsToday(m_onlineStamp);
}

void PortActController::takeOnlineTime(const ValueDict* time)
{
    m_use = time->getInt("use");
    m_online = time->getInt("online");
    m_onlineStamp = serverTime();
    // So soon after midnight, a count of 3600 seconds cannot belong to the new day and is dropped
    // together with `m_use`, while one of 40 is kept.
    if (isJustAfterMidnight() && m_online > 60) // of yesterday
        m_use = m_online = 0;
}

void PortActController::startGetExchangeData(int kind)
{
    auto* command = new TimeExchangeInitCommand(kind);
    // Kind 1 gets no callback for a failure; the other kinds post `dataFailed`. The same number
    // selects the notice in `endGetExchangeData`.
    if (kind != 1)
        command->setFailCallback(postWhenFailed(dataFailed));
    command->sendAndRelease();
}

void PortActController::endGetExchangeData(ValueDict* params, int kind)
{
    m_timeRewards.clear();
    if (const ValueDict* time = params->getDict("onlineReward"))
        takeOnlineTime(time);
    if (const ValueDict* table = params->getDict("xml"))
    {
        // Reads as many levels as `parseTimeDiv` has found. A level without a reward is left out,
        // and the others keep their numbers.
        for (int level = 1; level <= std::ssize(m_timeDiv); ++level)
            if (const std::string key = "rewardID" + std::to_string(level); table->has(key))
                m_timeRewards[level] = TimeExInfo(table->getArray(key), level);
        // Without a castle level in the table, the present one is used.
        if (!table->read("castleLV", m_castleLV))
            m_castleLV = FunBuildController::getInstance()->getMainCityLv();
    }
    if (kind == 1)
        post(timeExchange);
    else
        post(dataInit, 1);
}

void PortActController::startExchange(int level)
{
    // Levels count from 1 while the vector counts from 0; the check keeps the index below within
    // its range.
    if (level < 1 || level > std::ssize(m_timeDiv))
    {
        LOG_WARN("the time online has no level %d", level);
        return;
    }
    (new TimeExchangeCommand(m_timeDiv[level - 1], getOnlineNow()))->sendAndRelease();
}

void PortActController::endExchange(ValueDict* params)
{
    if (hintsRefusal(params))
    {
        // The server puts the time right when it has counted another.
        if (params->has("online") && params->has("use"))
            takeOnlineTime(params);
        return post(timeExchange);
    }
    if (const ValueDict* time = params->getDict("onlineReward"))
        takeOnlineTime(time);
    if (ValueArray* rewards = params->getArray("reward"))
        showHint(RewardController::getInstance()->retReward(rewards, true));
    post(timeExchange);
}

// The sign-in

void PortActController::startGetDailyRwdData()
{
    auto* command = new DailyRewardInitCommand();
    command->setCheckType(CheckType::sameKey); // a new day that comes with renewed data is told twice
    command->setFailCallback(postWhenFailed(dataFailed));
    command->sendAndRelease();
}

void PortActController::endGetDailyRwdData(ValueDict* params)
{
    if (!params)
        return;
    m_dailyRewards.clear();
    m_currentDay = params->getInt("currentDay");
    // A claim that is told so early may be yesterday's. Today's own is known, and the next page asks again.
    m_dayChanged = isJustAfterMidnight() && params->getInt("isValid") != 0;
    // With `isValid` set just after midnight, both flags keep their former values. If it is 0,
    // they are taken over even then.
    if (!m_dayChanged)
    {
        m_isValid = params->getInt("isValid");
        m_isVipValid = params->getInt("isVipValid");
    }
    for (ValueDict* day : params->records("loginReward"))
    {
        const DailyRwdInfo rewards(day);
        m_dailyRewards[rewards.day] = rewards;
    }
    // An answer without any days counts as a failure, and `m_dailyPresses` keeps its value.
    if (m_dailyRewards.empty())
        return post(dataFailed);
    post(dataInit, 2);
    m_dailyPresses = 0;
}

void PortActController::startGetCheckInRwd(bool vip, int num, int newNum, int oldNum)
{
    (new DailyRewardCheckInCommand(vip, num, newNum, oldNum))->sendAndRelease();
}

void PortActController::endGetCheckInRwd(ValueDict* params, bool vip)
{
    // The end is posted after a refusal, too, with the day left unchanged.
    if (hintsRefusal(params))
        return postCheckInEnd(vip);
    const auto lastDay = static_cast<int>(m_dailyRewards.size());
    const int day = params->getInt("day");
    // The size of the table serves as the last day, so the days are expected to run from 1 without
    // gaps. With 30 days, 12 stays 12, while 31 and -1 both become 30.
    m_currentDay = day < 0 ? lastDay : std::min(day, lastDay);
    (vip ? m_isVipValid : m_isValid) = 1;
    if (ValueArray* rewards = params->getArray("reward"))
    {
        flyReward(rewards, true, false);
        RewardController::getInstance()->retReward(rewards, true);
        if (!vip)
            showHint(localText(m_currentDay == lastDay ? "111056" : "111055"));
    }
    postCheckInEnd(vip);
}

void PortActController::postCheckInEnd(bool vip)
{
    // The first notice tells which of the two rewards was taken and carries the day; the second is
    // the same for both.
    post(vip ? vipLoginRewardTaken : loginRewardTaken, m_currentDay);
    post(loginRewardEnd);
}

bool PortActController::isLastDayFirstIn()
{
    return m_currentDay == std::ssize(m_dailyRewards) && m_isValid != 0 && m_dailyPresses == 0;
}

// A new player's first week

void PortActController::initNewPlayerDailyRwdData(ValueDict* data)
{
    if (!data)
        return;
    m_newPlayerRewards.clear();
    m_newPlayerDay = data->getInt("day");
    m_newPlayerSignIn = data->getInt("signIn");
    // Records that lack either the rewards or the day are passed over.
    for (const ValueDict* day : data->records("rewardInfo"))
        if (ValueArray* rewards = day->getArray("reward"); rewards && day->has("day"))
            m_newPlayerRewards[day->getInt("day")] = rewards;
}

void PortActController::startGetNewPlayerRD(const std::string& guideStep)
{
    // Reports the day before the command is sent, as the answer may change `m_newPlayerDay`.
    GameController::callQMApi("action=newplayer_7rwd_" + std::to_string(m_newPlayerDay));
    auto* command = new NewPlayerRewardCommand();
    if (!guideStep.empty())
        command->putParam("guideStep", guideStep);
    command->sendAndRelease();
}

void PortActController::endGetNewPlayerRD(ValueDict* params)
{
    if (hintsRefusal(params))
        return post(newPlayerRewardFailed);
    // An answer without `signIn` leaves the day and the sign-in flag as they were.
    if (const ValueDict* signIn = params->getDict("signIn"))
    {
        m_newPlayerDay = signIn->getInt("day");
        m_newPlayerSignIn = signIn->getInt("signIn");
    }
    if (ValueArray* rewards = params->getArray("reward"))
        GCMRewardController::getInstance()->retReward2(rewards, true);
    post(newPlayerReward);
}

bool PortActController::canPopNewRDView()
{
    const auto& quests = QuestController::getInstance()->m_currentQuests;
    // While this quest is listed with state 0, the view is held back; if it is not listed, it does
    // not stand in the way.
    if (const auto first = quests.find("2102501"); first != quests.end() && first->second->state == 0)
        return false;
    return CCCommonUtils::isTestPlatformAndServer("guide_3") && m_newPlayerSignIn == 0 &&
           m_newPlayerDay < newPlayerDays && !m_newPlayerRewards.empty();
}

void PortActController::startUseGoodsGuide(float /*unused*/)
{
    PopupViewController::getInstance()->removeAllPopupView();
    GuideController::share()->setGuide("3100100");
}

// The cargo

void PortActController::startTimeRwd()
{
    (new TimeRwdCommand())->sendAndRelease();
}

void PortActController::endTimeRwd(ValueDict* params)
{
    // A refusal, too, may tell when the next one is due.
    if (const ValueDict* cargo = params->getDict("cargo"))
    {
        if (cargo->has("rewardTime"))
        {
            m_cargoTime = serverTimeIn(cargo, "rewardTime");
            // Needs the new `m_cargoTime`, from which it works out the delay of the device's
            // notice.
            addPush();
        }
        cargo->read("rewardInfo", m_cargoInfo);
    }
    const ValueArray* goods = params->dict("reward")->getArray("goods");
    // Goods are credited only without an `errorCode`. The converted copy serves the animation,
    // while `takeItem` gets the records as they came.
    if (goods && params->getText("errorCode").empty())
    {
        flyToolReward(shownGoods(goods), true);
        for (ValueDict* element : recordsOf(goods))
            takeItem(element);
    }
    // Posted after success and refusal alike, with the whole answer, so that listeners can tell
    // the two apart.
    post(cargoRewardEnd, params);
}

bool PortActController::isCanRwd()
{
    // A time of 0 means that none is known, so it does not count as due.
    return m_cargoOpen && m_cargoTime > 0 && serverTime() >= m_cargoTime;
}

void PortActController::addPush()
{
    const int wait = m_cargoTime - serverTime();
    if (!m_cargoOpen || m_cargoTime <= 0 || wait <= 0)
        return;
    // Cancelling first keeps a single notice under this id when the time changes. It happens even
    // if this kind is switched off, so an earlier notice does not remain.
    CCDevice::cancelNotice(cargoNoticeId);
    if (CCCommonUtils::isPushNotify(cargoNoticeKind))
        CCDevice::pushNotice(cargoNoticeId, wait, localText("111090"), "0", "16");
}
