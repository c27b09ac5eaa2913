/*
 * Reads a battle's actors and events from an XML table and hands them out by the moment at which
 * they are born. The constructor sorts both groups once; after that the scene asks on each tick
 * for what is due and turns items into units with makeActor. The static helpers draw random
 * numbers and write the texts for ways and deeds that actors are made from.
 */
#include "scene/battle/BattleScript.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCRapidXMLParser.h"
#include "engine/base/BoxedValue.h"
#include "scene/battle/GuideUnit.h"

#include <algorithm>
#include <cstdlib>
#include <map>

namespace
{
constexpr int firstPerson = 10000;
constexpr int firstOperation = 20000;
} // namespace

BattleScript::BattleScript(const std::string& path, bool bridgesGaps)
    : m_table(CCRapidXMLParser::parseWithFile(path, path)),
      m_people(read("people", firstPerson, bridgesGaps)),
      m_operations(read("Operation", firstOperation, bridgesGaps))
{
}

BattleScript::~BattleScript()
{
    // The lists hold plain pointers to items of this table, so no item should be used after this
    // object is gone.
    m_table->release();
}

BattleScript::Items BattleScript::read(const char* group, int firstId, bool bridgesGaps) const
{
    const ValueDict* items = m_table->getGroupByKey(group);
    std::map<long long, const ValueDict*> byId;
    for (const ValueDict::Entry& entry : *items)
    {
        const long long id = integerOf(entry.key);
        // With five items and no bridging, 10000 to 10004 are taken and 10007 is dropped. The map
        // sorts by id and keeps the first of two equal ones.
        if (id >= firstId && (bridgesGaps || id < firstId + items->count()))
            byId.emplace(id, CCCommonUtils::castDict(entry.value));
    }
    Items sorted;
    for (const auto& [id, item] : byId)
        sorted.push_back(item);
    return sorted;
}

BattleScript::Items BattleScript::bornAt(const Items& items, float tick)
{
    Items born;
    for (const ValueDict* item : items)
    {
        // The cast is needed for ==: 1.2 in double precision differs from 12 / 10 in single. A
        // time between two ticks, such as 1.25, never matches.
        if (static_cast<float>(item->getDouble("born")) == tick / 10)
            born.push_back(item);
    }
    return born;
}

const ValueDict* BattleScript::person(int id) const
{
    return m_table->getObjectByKey(std::to_string(id));
}

GuideUnit* BattleScript::makeActor(const ValueDict* item, Node* batch, float replayDelay)
{
    return GuideUnit::create(item->getInt("type"), batch, item->getText("resource"),
                             item->getText("position"), item->getInt("speed"), item->getInt("zorder"),
                             item->getText("action"), static_cast<float>(item->getDouble("scale")),
                             replayDelay, item->getInt("repeat"), item->getInt("png"), item->getText("des"));
}

float BattleScript::randomShare()
{
    // In single precision the highest numbers would give 1.
    return static_cast<float>(lrand48() >> 7) / static_cast<float>(1 << 24);
}

float BattleScript::randomSignedShare()
{
    return 2 * randomShare() - 1;
}

int BattleScript::randomSpeed(const std::string& range)
{
    const Point limits = CCCommonUtils::getPointByString(range, ",");
    // 0.73 of the way from 40 to 60 is 54.6, cut to 54. At least 1, so that a way can be divided
    // by it.
    return std::max(1, static_cast<int>(limits.x + (limits.y - limits.x) * randomShare()));
}

std::string BattleScript::way(const Point& from, const Point& to)
{
    return CCCommonUtils::format("%d,%d|%d,%d", static_cast<int>(from.x), static_cast<int>(from.y),
                                 static_cast<int>(to.x), static_cast<int>(to.y));
}

std::string BattleScript::deed(double seconds, int status, int argument)
{
    // The bar in front parts it from the deed before.
    return CCCommonUtils::format("|%f,%d,%d", seconds, status, argument);
}

double BattleScript::randomShareOfWay()
{
    // Draws again, up to three times, while the share is below 0.3: 0.12 and then 0.42 gives 0.42.
    // In one case of eight the third draw is low too and is kept.
    double share = 0;
    for (int draws = 0; draws < 3 && share < 0.3; ++draws)
        share = randomShare() * 0.6;
    return share;
}
