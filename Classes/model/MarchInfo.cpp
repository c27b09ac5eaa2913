/*
 * Holds a march on the world map and works out where it is. `parse` takes in the whole record,
 * while effects, gathering and exploration have readers of their own, which it doesn't call. The
 * questions compare the stored times with the world's clock whenever they are asked, so their
 * answers change without new data. For the position, the durations of the legs give the current
 * leg, the route gives its two ends, and the time left gives the place between them.
 */
#include "model/MarchInfo.h"

#include "Ext/CCCommonUtils.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/files/JsonItem.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"
#include "model/ToolInfo.h"

#include <limits>

namespace
{
double now()
{
    return WorldController::getInstance()->getTime();
}

// Turns an empty list into null, so that callers treat it like a missing one.
const ValueArray* getFilledArray(const ValueDict* params, const char* key)
{
    const ValueArray* list = params->getArray(key);
    return list && list->count() > 0 ? list : nullptr;
}

MarchInfo::Soldiers readSoldiers(const ValueArray& list)
{
    MarchInfo::Soldiers soldiers;
    for (const ValueDict* entry : recordsOf(&list))
    {
        // Kinds are counted from 1 here: "armId" 0 becomes kind 1. A later entry of the same kind
        // replaces the earlier one.
        const int kind = entry->getInt("armId") + 1;
        soldiers[kind] = {kind, entry->getInt("total"), entry->getInt("dead")};
    }
    return soldiers;
}

LongData readDragon(const ValueDict* march)
{
    // The dragons come as JSON inside a text. The default "[]" has no first item, which leads to
    // the empty result below.
    const JsonRoot dragons = JsonItem::parse(march->dict("mydragon")->getText("json_data", "[]"));
    const JsonItem* dragon = JsonItem::getItem(dragons, 0);
    if (!dragon)
        return {};
    // A dragon of level 12 takes its shape from the row "exp_12".
    const std::string levelRow = "exp_" + std::to_string(JsonItem::getInt(dragon, "level"));
    return {JsonItem::getText(dragon, "itemid"), CCCommonUtils::getPropById(levelRow, "shape")};
}
} // namespace

bool MarchBuffEff::isEffGolded() const
{
    // "0" is also what `parse` sets when the march has no "soldier_effect".
    if (effectId.empty() || effectId == "0")
        return false;
    return rowOf(effectId)->getInt("type2") == ToolInfo::soldierLookStatus;
}

// Reading

void MarchInfo::parse(const ValueDict* march)
{
    uuid = march->getText("uuid");
    readCourse(march);
    parseMarchTime(march->getArray("mt2"));
    allianceAbbr = march->getText("asn");
    tct = march->getDouble("tct", -1);
    stateType = static_cast<MarchState>(march->getInt("sType"));
    team = march->getText("team");
    marchType = static_cast<MarchMethodType>(march->getInt("mType"));
    targetType = static_cast<WorldCityType>(march->getInt("tType"));
    ownerType = static_cast<WorldRelation>(march->getInt("oType"));
    ownerName = march->getText("o");
    targetAllianceId = march->getText("tali");
    color = march->getInt("color");
    ouid = march->getText("ouid");
    monsterLevel = march->getInt("monsterLevel");
    monsterCount = march->getInt("monsterCount");
    schoolUuid = march->getText("school_uuid");
    schoolEffect = march->getInt("school_effect");
    schoolEffectEndTime = serverTimeIn(march, "school_effect_endtime");
    dragon = readDragon(march);
    buffEffect.setEffectId(march->getText("soldier_effect", "0"));
    slowDown = march->getBool("slowDown");
    updateSoldiers(march);
}

void MarchInfo::readCourse(const ValueDict* params)
{
    startPointIndex = params->getInt("sp");
    endPointIndex = params->getInt("dp");
    startTime = params->getDouble("st");
    endTime = params->getDouble("et");
    // The default needs both times, so they are read first: from 1000 to 61000 gives 60000.
    marchTime = params->getDouble("mt", endTime - startTime);
}

void MarchInfo::updateSoldiers(const ValueDict* params)
{
    // Without an army nothing changes, not even the ghosts or the leader's soldiers: the three are
    // only replaced together.
    const ValueArray* army = params ? getFilledArray(params, "army") : nullptr;
    if (!army)
        return;
    ghostSoldiers.clear();
    for (const ValueDict* entry : params->records("whiteArray"))
    {
        const int kind = entry->getInt("whiteId") + 1;
        if (const int count = entry->getInt("num"); count > 0)
            ghostSoldiers[kind] = {.kind = kind, .total = count};
    }
    soldiers = readSoldiers(*army);
    const ValueArray* leaderArmy = getFilledArray(params, "leaderArmy");
    // Without an army of his own, the leader is given the whole one.
    leaderSoldiers = leaderArmy ? readSoldiers(*leaderArmy) : soldiers;
}

void MarchInfo::parseMarchTime(const ValueArray* list)
{
    // Cleared also without a list: the march then counts as a single line from start to end.
    legs.clear();
    if (list)
        for (RefObject* leg : *list) // each belongs to its part of the line, also one that is no dictionary
            legs.push_back({CCCommonUtils::castDict(leg)->getInt("mt")});
}

void MarchInfo::readEffects(const ValueDict* params)
{
    // Adds to the known effects: one with the same id gets the new times, the others stay.
    for (const ValueDict::Entry& effect : *params->dict("es"))
    {
        const ValueDict* window = CCCommonUtils::castDict(effect.value);
        effects[effect.key] = {window->getDouble("st"), window->getDouble("et")};
    }
}

void MarchInfo::readGathering(const ValueDict* params)
{
    // "q" decides whether the data tell of gathering at all; without it the earlier values stay.
    if (!params->read("q", load))
        return;
    speed = static_cast<float>(params->getDouble("spd"));
    digStartTime = params->getDouble("sdt");
    collected = params->getInt("collected");
    changeCollectSpdTime = params->getDouble("changeCollectSpdTime");
}

void MarchInfo::readExploration(const ValueDict* params)
{
    // The server sends a duration, from which the end is worked out. Without "exploreSt" both
    // times stay as they were.
    if (params->read("exploreSt", exploreStartTime))
        exploreEndTime = exploreStartTime + params->getDouble("exploreTime");
}

// Questions

bool MarchInfo::isInShownKingdom() const
{
    return serverId == GlobalData::shared()->playerInfo.currentServerId;
}

bool MarchInfo::isPeaceful() const
{
    using enum MarchMethodType;
    // A type that isn't named here counts as not peaceful, so a new peaceful one has to be added.
    return marchType == scout || marchType == trade || marchType == joinRally || marchType == reinforce ||
           marchType == warehouse;
}

double MarchInfo::getDigEndTime() const
{
    // Nothing is gathered at this speed, so the end lies beyond any real time, and the division by
    // zero below is avoided.
    if (speed == 0)
        return std::numeric_limits<double>::max();
    const auto timeFor = [this](double amount) { return amount / speed * 1000; };
    // After a change of speed only the rest counts, from the time of the change. A load of 1000 at
    // speed 10 takes 100000 from `digStartTime`; with 400 collected before the change, it takes
    // 60000 from `changeCollectSpdTime`.
    if (changeCollectSpdTime != 0)
        return changeCollectSpdTime + timeFor(static_cast<double>(load) - collected);
    return digStartTime + timeFor(load);
}

Color3B MarchInfo::getMarchColor() const
{
    // Three decimal digits for each part: 255128064 is red 255, green 128 and blue 64. A part
    // above 255 wouldn't fit its byte.
    const auto digits = static_cast<unsigned>(color);
    return {static_cast<uint8_t>(digits / 1000000), static_cast<uint8_t>(digits / 1000 % 1000),
            static_cast<uint8_t>(digits % 1000)};
}

bool MarchInfo::isStatus(const std::string& effectId) const
{
    const auto effect = effects.find(effectId);
    if (effect == effects.end())
        return false;
    const double time = now();
    // Both limits are exclusive: at the very start or end the effect isn't active.
    return effect->second.start < time && time < effect->second.end;
}

// The route

int MarchInfo::getCurrentLineIndex() const
{
    const double time = now();
    // 0 is the first leg, but also the answer after the arrival, without legs, or when their sum
    // ends before `endTime`.
    if (time >= endTime)
        return 0;
    double legEnd = startTime;
    for (size_t i = 0; i < legs.size(); i++)
    {
        // With legs of 10000, 20000 and 5000 and a start at 0, the time 12000 is past the first
        // sum but below 30000, so the index is 1. At exactly 10000 the second leg has begun.
        legEnd += legs[i].time;
        if (time < legEnd)
            return static_cast<int>(i);
    }
    return 0;
}

double MarchInfo::getCurrentLineTimeLeft() const
{
    const double time = now();
    // The time left of a single line isn't limited: it turns negative after `endTime`.
    if (legs.size() < 2)
        return endTime - time;
    if (time >= endTime)
        return 1;
    double legEnd = startTime;
    for (const MarchTimeInfo& leg : legs)
    {
        legEnd += leg.time;
        if (time < legEnd)
            return legEnd - time;
    }
    return 1;
}

double MarchInfo::getCurrentLineTotalTime() const
{
    return legs.size() < 2 ? endTime - startTime : legs[getCurrentLineIndex()].time;
}

void MarchInfo::calculateCurrentLine(const Point& start, const Point& end, Point& legStart,
                                     Point& legEnd) const
{
    if (legs.size() < 2)
    {
        legStart = start;
        legEnd = end;
        return;
    }
    const size_t leg = getCurrentLineIndex();
    const std::vector<Point> route = WorldController::getInstance()->getCrossPointAtRelicGround(start, end);
    // Leg i runs from point i to point i + 1, so three legs need four points. With a shorter route
    // the results stay as the caller has set them.
    if (leg + 1 < route.size())
    {
        legStart = route[leg];
        legEnd = route[leg + 1];
    }
}

Point MarchInfo::calculateCurrentLineLeft(const Point& start, const Point& end, const Point& current) const
{
    // Set beforehand, because `calculateCurrentLine` may leave them untouched.
    Point legStart = start;
    Point legEnd = end;
    calculateCurrentLine(start, end, legStart, legEnd);
    // A vector to the end of the current leg, which is the end of the march only on the last one.
    return legEnd - current;
}

Point MarchInfo::getCurrentPos(const Point& start, const Point& end) const
{
    Point legStart = start;
    Point legEnd = end;
    calculateCurrentLine(start, end, legStart, legEnd);
    const double total = getCurrentLineTotalTime();
    // A leg that takes no time is already over; this also avoids dividing by zero.
    if (total == 0)
        return legEnd;
    // The share of the leg that is done: with 18000 of 20000 left it is 0.1, a tenth of the way
    // from `legStart` to `legEnd`.
    return legStart + (legEnd - legStart) * static_cast<float>(1 - getCurrentLineTimeLeft() / total);
}
