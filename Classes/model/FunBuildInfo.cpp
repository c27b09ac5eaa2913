/*
 * Builds a building's record in layers: the table row gives its type, texts, costs and the power
 * of each level and sets the progress back, then the server's data bring the level, the times and
 * the current costs. The work in hand, the conditions for building and the text for a level are
 * worked out from these fields when asked for. Both sources write the costs and the level, so the
 * row has to be read first.
 */
#include "model/FunBuildInfo.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/NumberLists.h"
#include "controller/DragonBuildingController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "engine/files/UserDefaults.h"
#include "model/ServerTime.h"

#include <algorithm>

/** The loading scene picks its tips by the main city's level, before there is any other data. */
static void rememberMainCity(const FunBuildInfo& building)
{
    // The settings have a single place for this level, so other buildings must not write to it.
    if (building.type != FunBuildController::mainCity)
        return;
    UserDefaults::shared()->setInt("fun_build_main_level", building.level);
    UserDefaults::shared()->flush();
}

/** Only the entries from 1 on without a gap. */
template <class Value>
static void dropAfterGap(std::map<int, Value>& values)
{
    int number = 0;
    // Relies on the map's ascending order. With the keys 1, 2, 4 and 5 the counter is at 3 when 4
    // comes, so 4 goes, and 5 as well, because the counter can't catch up.
    std::erase_if(values, [&](const auto& entry) { return entry.first != ++number; });
}

/** What the table and the server tell alike. */
static void readCosts(FunBuildInfo& building, const ValueDict* data)
{
    building.exp = data->getInt("exp");
    building.putId = data->getText("putId");
    building.resource = data->getInt("resource");
    building.silver = data->getInt("silver");
    building.wood = data->getInt("wood");
    building.time = data->getInt("time");
    building.stone = data->getInt("stone");
    building.food = data->getInt("food");
    building.iron = data->getInt("iron");
    building.building = data->getText("building");
}

FunBuildInfo::FunBuildInfo(ValueDict* row)
{
    SetInfoFromXml(row);
}

FunBuildInfo::FunBuildInfo(const FunBuildInfo* other) : FunBuildInfo(*other)
{
    // The delegated constructor has copied everything by now; what follows takes back what the
    // copy shouldn't have, such as pending work, troops that are out and the school's effect.
    dropAfterGap(powers);
    dropAfterGap(paras);
    timedUpgradePending = false;
    isUnlocked = false;
    troopsOut = false;
    schoolEffect = 0;
    schoolEffectEndTime = 0;
    ccbUnlock.clear();
    rememberMainCity(*this);
}

void FunBuildInfo::SetInfoFromXml(ValueDict* row)
{
    itemId = row->getInt("id");
    // The type is the row's id, and `isUnLock` and the check for the main city go by it.
    type = itemId;
    name = row->getText("name");
    readCosts(*this, row);
    item = row->getText("item");
    // The list tells what all levels up to one give together.
    int below = 0;
    int at = 0;
    for (const int total : numbersOf(row->getText("power")))
    {
        // Turns totals into the gain of each level: 100, 250 and 400 become 100, 150 and 150. A
        // total that falls gives 0 and is the new base, so 100, 80 and 120 become 100, 0 and 40.
        powers[++at] = std::max(total - below, 0);
        below = total;
    }
    num = row->getInt("num");
    description = row->getText("description");
    destip = row->getText("destip");
    tip = row->getText("tip");
    information = row->getText("information");
    pic = row->getText("pic");
    open = row->getInt("open");
    openArms = row->getText("open_arms");
    ccbUnlock = row->getText("ccb_unlock");
    picOrder = CCCommonUtils::splitString(row->getText("pic_order"), ";");

    // From here on the record is set back to a building that doesn't stand yet; a level from the
    // server is lost if the row is read after it.
    level = 0;
    refreshPending = 0;
    updateTime = refreshTime = effectTime = 0;
    starNum = 0;
    starRate = 0;
    para1 = para2 = para3 = 0;
    para4 = para5 = 0;
    destroyTime = 0;
    oldExp = 0;
    nextLevelParas.clear();
    goldUpgradePending = timedUpgradePending = false;
}

void FunBuildInfo::SetInfoFromServer(ValueDict* data)
{
    setLevelFromServer(data);
    item = data->getText("item");
    uuid = data->getText("uuid");
    pos = data->getInt("pos");
    destroyTime = data->getInt("destroy_time");
    updateTime = worldTimeIn(data, "updateTime");
    // The data for the next level go to the controller and change nothing in this record.
    if (ValueDict* next = data->getDict("nextLevelInfo"))
        FunBuildController::getInstance()->initSetUpBuildingInfo(next);
    // Has to follow `setLevelFromServer`, or the old level would be stored.
    rememberMainCity(*this);
}

// Takes only what depends on the level, so it leaves `uuid`, `pos` and `updateTime` alone and
// doesn't store the main city's level.
void FunBuildInfo::setLevelFromServer(const ValueDict* data)
{
    level = data->getInt("level");
    opType = data->getInt("opType");
    readCosts(*this, data);
    effectTime = worldTimeIn(data, "effectTime");
    refreshTime = worldTimeIn(data, "refreshTime");
    starNum = data->getInt("starNum");
    starRate = static_cast<float>(data->getDouble("starRate"));
    para1 = data->getInt("para1");
    para2 = data->getInt("para2");
    para3 = data->getInt("para3");
    para4 = static_cast<float>(data->getDouble("para4"));
    para5 = static_cast<float>(data->getDouble("para5"));
    nextLevelParas = data->getText("nextLevelParas");
    // The numbered texts are read from 1 up to the first missing key; the first five are also in
    // the data as the numbers above.
    for (int i = 1; data->has("para" + std::to_string(i)); ++i)
        paras[i] = data->getText("para" + std::to_string(i));
}

int FunBuildInfo::getStateOfWork() const
{
    constexpr int demolition = 2;
    // An `updateTime` of 0 means that no work is going on, whatever `opType` says.
    if (updateTime == 0)
        return idle;
    // Tested before `opType`, so work at level 0 is always construction.
    if (level == 0)
        return constructing;
    return opType == demolition ? demolishing : upgrading;
}

// Pairs each kind of work with the state that follows it; a state that is no work gives `idle`.
int FunBuildInfo::getEndOf(int state)
{
    switch (state)
    {
    case constructing:
        return constructed;
    case upgrading:
        return upgraded;
    case demolishing:
        return demolished;
    default:
        return idle;
    }
}

bool FunBuildInfo::isUnLock()
{
    // True for 450000, 451000 and so on up to 459000, but not for 451001.
    const bool isDragons = type >= 450000 && type < 460000 && type % 1000 == 0;
    // Each pair is a building type and the level it needs. All of them must be met, so a building
    // without needs is unlocked.
    return std::ranges::all_of(
        pairsOf(building),
        [=](const std::pair<int, int>& need)
        {
            // For these types a building in either place meets the need; for the others only the
            // city counts.
            return (isDragons &&
                    DragonBuildingController::getInstance()->isExistBuildByTypeLv(need.first, need.second)) ||
                   FunBuildController::getInstance()->isExistBuildByTypeLv(need.first, need.second);
        });
}

bool FunBuildInfo::isUnOpen()
{
    constexpr int never = 99;
    // One need with level 99 is enough; without needs the answer is false.
    return std::ranges::any_of(pairsOf(building), [](const auto& need) { return need.second == never; });
}

/** A text id and up to two numbers. */
static std::string readInformation(const std::vector<std::string>& parts)
{
    // More than three parts give an empty text, which in `getInfomationByLv` also replaces one
    // found before.
    if (parts.empty() || parts.size() > 3)
        return {};
    std::vector<std::string> numbers;
    for (size_t i = 1; i < parts.size(); ++i)
        numbers.push_back(CC_CMDITOA(wholeOf(parts[i])));
    return localText(parts[0], numbers);
}

std::string FunBuildInfo::getInfomationByLv(int wanted)
{
    // A group begins with its level; what follows the wanted one is read up to the end.
    std::string text;
    // Stays true once the wanted level has been met, so later groups without a header are read
    // too.
    bool isFound = false;
    for (const std::string& group : CCCommonUtils::splitString(information, "|"))
    {
        bool isFirst = true;
        for (const std::string& entry : CCCommonUtils::splitString(group, ";"))
        {
            const std::vector<std::string> parts = CCCommonUtils::splitString(entry, ",");
            // The flag is cleared on the left of the `&&`, so it changes whatever the number of
            // parts. A header is a group's first entry if it has exactly two parts, the second
            // being the level.
            const bool isHeader = std::exchange(isFirst, false) && parts.size() == 2;
            const bool isWanted = isHeader && wholeOf(parts[1]) == wanted;
            isFound = isFound || isWanted;
            // Skips the rest of a group that belongs to another level, or that has no header and
            // comes too early. For level 2, "x,1;a,5|x,2;b,7" leaves the first group at its header
            // and reads "b,7" in the second.
            if (isHeader ? !isWanted : !isFound)
                break;
            // Each entry replaces the one before, so the last one read is the result; a level that
            // isn't listed gives an empty text.
            if (!isHeader)
                text = readInformation(parts);
        }
    }
    return text;
}
