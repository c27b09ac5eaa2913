/*
 * A research is built from its table row and completed by `initItemInfo` with what the server
 * tells. Its texts are looked up again at each call. `CanResearch` weighs only other researches,
 * through `getCondition`, and buildings; it looks at neither the cost, the highest level nor a
 * running job.
 */
#include "model/ScienceItemInfo.h"

#include "Ext/NumberLists.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "engine/base/ValueDict.h"
#include "model/GlobalData.h"

#include <algorithm>

ScienceItemInfo::ScienceItemInfo(ValueDict* tableRow)
{
    id = tableRow->getInt("id");
    tab = tableRow->getInt("tab");
    show = tableRow->getInt("show");
    const std::vector<int> position = numbersOf(tableRow->getText("position"));
    if (position.size() >= 2)
    {
        row = position[0];
        column = position[1];
    }
    relation = tableRow->getText("relation");
}

void ScienceItemInfo::initItemInfo(ValueDict* state)
{
    if (state->read("level", level))
        level = std::max(level, 0);
    state->read("max_lv", maxLevel);
    state->read("time_research", researchTime);
    state->read("research_need", researchNeed);
    state->read("building_condition", buildingCondition);
    state->read("para1", para1);
    state->read("para2", para2);
    state->read("nextPara2", nextPara2);
    state->read("science_condition", scienceCondition);
    if (state->has("cd"))
    {
        const long seconds = state->getLong("cd") / 1000;
        // The division drops fractions, so 999 gives 0, which stands for no running job and is not
        // converted.
        finishTime = seconds > 0 ? GlobalData::shared()->changeTime(seconds) : static_cast<double>(seconds);
    }
}

std::string ScienceItemInfo::getName()
{
    return localText(rowOf(id)->getText("name"));
}

std::string ScienceItemInfo::getDescription()
{
    return localText(rowOf(id)->getText("description"));
}

int ScienceItemInfo::getCondition()
{
    const auto& tree = GlobalData::shared()->scienceInfo.itemMap;
    int unmet = 0;
    // Each entry is the id of a research plus the level that it must have.
    for (const int need : numbersOf(scienceCondition))
    {
        // The last two digits are the level: 210305 asks for level 5 of research 210300. One that
        // the tree lacks counts as unmet.
        const auto research = tree.find(need - need % 100);
        if (research == tree.end() || research->second.level < need % 100)
            ++unmet;
    }
    return unmet;
}

// Buildings keep three digits for the level where researches keep two: 403012 asks for type 403000
// at level 12. A list without numbers is met.
bool ScienceItemInfo::CanResearch()
{
    if (getCondition() > 0)
        return false;
    // Each entry is a type of building plus the level that it must have.
    return std::ranges::all_of(
        numbersOf(buildingCondition, "|"), [](int need)
        { return FunBuildController::getInstance()->isExistBuildByTypeLv(need - need % 1000, need % 1000); });
}
