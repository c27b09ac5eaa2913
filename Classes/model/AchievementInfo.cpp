/*
 * Fills one achievement from its table row and from the server's progress. updateData reads the
 * row first and lays the server's values over it, while updateNumData changes the progress and
 * perhaps the state. Both finish an achievement themselves once num reaches para1.
 */
#include "model/AchievementInfo.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "controller/AchievementController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "engine/base/ValueDict.h"

#include <utility>

/** What fills a level's description: its target, but for the few that are about a span of time. */
static std::vector<std::string> describingValues(const std::string& id, double target)
{
    // The number of values depends on the id: one span here, span and target for the next three,
    // else the target alone.
    if (id == "260135")
        return {CCCommonUtils::getPropById(id, "time")};
    if (id == "260136" || id == "260137" || id == "260138")
        return {CCCommonUtils::getPropById(id, "time"), CC_CMDITOA(static_cast<int>(target))};
    return {CC_ITOA_K(target)};
}

void AchievementInfo::setXmlData(ValueDict* attributes)
{
    id = attributes->getText("id");
    series = attributes->getText("series");
    para1 = attributes->getInt("para1");
    show = attributes->getInt("show");
    level = attributes->getInt("level");
    seriesNum = attributes->getInt("series");
    medal = attributes->getText("medal");
    iconMain = attributes->getText("icon_main") + ".png";
    iconSub = attributes->getText("icon_sub") + ".png";
    name = localText(CCCommonUtils::getPropById(id, "type"));
    // Needs id and para1, so both are read before it.
    desc = localText(CCCommonUtils::getPropById(id, "dialog"), describingValues(id, para1));
    // A new array drops the rewards of an earlier reading; without it updateData would add them
    // again with each update.
    reward = ValueArray::create();
}

void AchievementInfo::setXmlData(const std::string& itemId)
{
    setXmlData(rowOf(itemId));
}

void AchievementInfo::updateData(ValueDict* entry)
{
    setXmlData(entry->getText("id"));
    num = static_cast<double>(entry->getLong("num"));
    state = entry->getInt("state");
    // With para1 10 and num 10, state 0 becomes 1; an achievement already taken stays taken.
    if (num >= para1 && state == inProgress)
        state = finished;
    for (ValueDict* part : entry->records("reward"))
        reward->add(part);
    startTime = entry->getDouble("start") / 1000;
    endTime = entry->getDouble("end") / 1000;
    refreshVisibleFlag();
}

void AchievementInfo::updateNumData(ValueDict* entry)
{
    if (!entry->has("num"))
        return;
    num = static_cast<double>(entry->getLong("num"));
    if (visible && state == inProgress && num >= para1)
    {
        state = finished;
        post(AchievementController::achievementVisibleChange);
    }
}

bool AchievementInfo::refreshVisibleFlag()
{
    const bool isReached = FunBuildController::getInstance()->getMainCityLv() >= show;
    // exchange stores the new value and returns the old one. With show 5 and a castle of level 6,
    // a hidden achievement turns visible and gives true; the next call gives false.
    return std::exchange(visible, isReached) != isReached;
}
