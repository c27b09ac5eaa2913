/*
 * Turns the server's reports on a monster camp into lines of text for the player.
 * addMonsetResearchInfo copies a report into a result, has describe word it according to its kind,
 * appends it to detailEntries and, if asked, posts it with explorationChange. The helpers above it
 * build the lists of soldiers and resources.
 */
#include "controller/WorldController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/NumberLists.h"
#include "controller/LocalController.h"
#include "model/MonsterSearchResultInfo.h"

// What a march finds in a monster camp.

namespace
{
std::string counted(const std::string& name, int count)
{
    return name + " * " + std::to_string(count) + " ";
}

std::string listSoldiers(const ValueDict* dead)
{
    std::string list;
    // A report without losses may have no dictionary, which gives an empty list.
    if (dead)
        for (const ValueDict::Entry& soldiers : *dead)
            list += counted(CCCommonUtils::getNameById(soldiers.key), dead->getInt(soldiers.key));
    return list;
}

std::string listResources(const MonsterSearchResultInfo& result)
{
    const std::vector<int> types = numbersOf(result.resType, "|");
    const std::vector<int> amounts = numbersOf(result.resValue, "|");
    std::string list;
    // Types and amounts are paired by position, and the shorter list sets the end: three types
    // with two amounts give two entries.
    for (size_t i = 0; i < types.size() && i < amounts.size(); ++i)
        list += counted(CCCommonUtils::getResourceNameByType(types[i]), amounts[i]);
    return list;
}

std::string describe(const MonsterSearchResultInfo& result)
{
    switch (result.t)
    {
    case MonsterSearchResultInfo::fight:
        // The first text depends on whether fr is 0; the second, with the opponent's name and the
        // experience, follows in both cases.
        return localText(result.fr != 0 ? "108662" : "108661") +
               localText("108663", {CCCommonUtils::getNameById(result.npcId), std::to_string(result.exp)});
    case MonsterSearchResultInfo::itemFound:
        return localText("108664", {CCCommonUtils::getNameById(result.itemId)});
    case MonsterSearchResultInfo::soldiersLost:
        return localText("108665", {listSoldiers(result.dead)});
    case MonsterSearchResultInfo::resourcesFound:
        return localText("108664", {listResources(result)});
    default:
        // A result of another kind is still stored, with just its numbered opening as text.
        return {};
    }
}
} // namespace

void WorldController::addMonsetResearchInfo(const ValueDict* report, bool notify)
{
    MonsterSearchResultInfo* result = MonsterSearchResultInfo::create();
    result->t = report->getInt("t");
    result->time = report->getInt("time");
    result->fr = report->getInt("fr");
    result->exp = report->getInt("exp");
    result->dead = report->getDict("dead");
    result->itemId = report->getText("itemId");
    result->npcId = report->getText("npcId");
    result->fid = report->getText("fid");
    result->resType = report->getText("resType");
    result->resValue = report->getText("resValue");
    // The number is the count before this result is added, so the first after a clearDetail gets
    // 0. The text comes last because describe reads the fields filled in above.
    result->text = localText("108674", {std::to_string(detailEntries->count())}) + describe(*result);

    detailEntries->add(result);
    if (notify)
        post(explorationChange, result);
}
