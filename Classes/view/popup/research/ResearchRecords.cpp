/*
 * Looks up research records, their remaining time and the tab positions of their categories, from
 * the shared game data.
 */
#include "view/popup/research/ResearchRecords.h"

#include "Ext/Everyday.h"
#include "controller/LocalController.h"
#include "controller/ScienceController.h"
#include "model/GlobalData.h"

ScienceItemInfo& researchOf(int id)
{
    static ScienceItemInfo blank;
    auto& tree = GlobalData::shared()->scienceInfo.itemMap;
    const auto found = tree.find(id);
    // The blank is reset on each miss, so nothing written to it lasts; references from two misses
    // share one record.
    return found == tree.end() ? blank = {} : found->second;
}

bool isBeingResearched(const ScienceItemInfo& research)
{
    return research.finishTime > worldTime();
}

int researchSecondsLeft(const ScienceItemInfo& research)
{
    return static_cast<int>(research.finishTime - worldTime());
}

int positionOfCategory(int category)
{
    return rowOf(category)->getInt("position");
}

std::map<int, int> categoriesByPosition()
{
    std::map<int, int> categories;
    for (const int category : ScienceController::getInstance()->m_scienceTypes)
    {
        const int position = positionOfCategory(category);
        // Positions outside 1 to 4 have no tab. Of two categories with the same position, the
        // later one stays.
        if (position >= 1 && position <= researchTabs)
            categories[position] = category;
    }
    return categories;
}
