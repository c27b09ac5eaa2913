/*
 * Keeps the times, points and levels of a timed event and tells whether the player's points have
 * moved to another level since they were last seen. initRepayInfo loads this state and addPoint
 * later raises the total; both ask isBegin, which also puts the levels in order, before
 * compareLevels, and then post infoInit. The old points are those the player has seen, the new
 * ones the current total, and resetChangeLV makes the two equal.
 */
#include "controller/RepayController.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/OnlyOne.h"
#include "controller/RewardController.h"
#include "engine/base/BoxedValue.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"

#include <algorithm>

namespace
{
using Type = RewardController::RewardType;
using Reward = RepayRewardStruct1;

OnlyOne<RepayController> instance;

Reward::Kind kindOf(int type)
{
    if ((type >= Type::wood && type <= Type::gold) || type == Type::chip || type == Type::diamond)
        return Reward::resource;
    switch (type)
    {
    case Type::experience:
        return Reward::experience;
    case Type::power:
        return Reward::power;
    case Type::goods:
        return Reward::item;
    case Type::equip:
        return Reward::equipment;
    default:
        return Reward::unknown;
    }
}

Reward readReward(const ValueDict* entry)
{
    Reward reward;
    reward.type = entry->getInt("type");
    reward.kind = kindOf(reward.type);
    // These two kinds hold a dictionary under "value", the other known ones a number, so the kind
    // must be settled first. An unknown type still enters the level, with an empty id and num 0.
    if (reward.kind == Reward::item || reward.kind == Reward::equipment)
    {
        const ValueDict* thing = entry->dict("value");
        reward.id = thing->getText("id");
        reward.num = thing->getInt("num");
    }
    else if (reward.kind != Reward::unknown)
    {
        reward.id = std::to_string(reward.type);
        reward.num = entry->getInt("value");
    }
    return reward;
}

std::vector<RepayRewardStruct> readLevels(const ValueArray* entries)
{
    std::vector<RepayRewardStruct> levels;
    for (const ValueDict* entry : recordsOf(entries))
    {
        // A level whose "reward" is there but is no array is dropped; one without the key stays.
        if (entry->has("reward") && !entry->getArray("reward"))
            continue;
        RepayRewardStruct& level = levels.emplace_back();
        level.point = entry->getInt("point");
        for (const ValueDict* reward : entry->records("reward"))
            if (reward->has("type"))
                level.rewards.push_back(readReward(reward));
    }
    return levels;
}

void readSeconds(const ValueDict* block, const char* key, double& seconds)
{
    // A missing key leaves the earlier time as it was; 1500 becomes 1.5 seconds.
    if (block->has(key))
        seconds = block->getDouble(key) / 1000.0;
}
} // namespace

RepayController* RepayController::getInstance()
{
    return instance.get([] { return new RepayController; });
}

void RepayController::purgeData()
{
    instance.end();
}

void RepayController::initRepayInfo(ValueDict* block)
{
    const double formerStart = m_startTime;
    m_repayLevels.clear();
    m_areLevelsOrdered = false;
    if (block)
    {
        readSeconds(block, "startTime", m_startTime);
        readSeconds(block, "endTime", m_endTime);
        // Another start time means another event, so the points it brings count as seen. With the
        // same start the old points stay, and a new level can still show.
        if (block->read("payPoint", m_newPayPoint) && m_startTime != formerStart)
            resetChangeLV();
        if (const ValueArray* levels = block->getArray("payRewards"))
            m_repayLevels = readLevels(levels);
    }
    else
    {
        m_startTime = 0;
        m_endTime = 0;
    }
    if (isBegin()) // what the player has yet to see of it stays so when the data are renewed
        compareLevels();
    post(infoInit);
}

bool RepayController::isBegin()
{
    if (GlobalData::shared()->publishChannel == "common" || m_startTime <= 0 || m_endTime <= 0)
        return false;
    if (secondsUntil(m_startTime) >= 0 || secondsUntil(m_endTime) <= 0)
        return false;
    orderLevels(); // nothing tells of an event that begins after the log-in
    return true;
}

void RepayController::orderLevels()
{
    // Without this flag each call of isBegin would put one more empty level in front.
    if (m_areLevelsOrdered)
        return;
    m_areLevelsOrdered = true;
    std::ranges::sort(m_repayLevels, {}, &RepayRewardStruct::point);
    m_repayLevels.emplace(m_repayLevels.begin());
}

// Needs ascending levels, since the first one above the points is taken. With levels at 0, 100 and
// 500, 50 points give 1 and 100 give 2; 600 find none above and give the last, also 2.
int RepayController::getLVIndexByPoint(int points)
{
    const int count = static_cast<int>(m_repayLevels.size());
    for (int i = 0; i < count; ++i)
        if (m_repayLevels[i].point > points)
            return i;
    return count - 1;
}

void RepayController::addPoint(int points)
{
    // The total can only rise here, and points that come while the event is not running are
    // dropped.
    if (!isBegin() || points <= m_newPayPoint)
        return;
    m_newPayPoint = points;
    compareLevels();
    post(infoInit);
}

void RepayController::compareLevels()
{
    m_changeLV = getLVIndexByPoint(m_newPayPoint) != getLVIndexByPoint(m_oldPayPoint);
}

void RepayController::resetChangeLV()
{
    m_oldPayPoint = m_newPayPoint;
    m_changeLV = false;
}
