/*
 * Works out gold prices, stocks, formation slots and effect sums from the tables and player data
 * in GlobalData and a few controllers. Both price formulas end in wholeGold, which sets the lower
 * and upper limit. Effects come together in getEffectValueByNum, which adds one source after
 * another, and a source without an entry counts as 0. Nearly everything here only reads; the
 * exception is the territory bonus for gathering speed, which uses up a flag, so asking twice can
 * give two different answers.
 */
#include "Ext/CCCommonUtils.h"

#include "Ext/Everyday.h"
#include "Ext/NumberLists.h"
#include "controller/EquipmentController.h"
#include "controller/FunBuildController.h"
#include "controller/GeneralManager.h"
#include "controller/LocalController.h"
#include "controller/QBFriendsGarrisonController.h"
#include "controller/ScienceController.h"
#include "engine/base/ValueDict.h"
#include "model/EffectId.h"
#include "model/FunBuildInfo.h"
#include "model/GeneralInfo.h"
#include "model/GlobalData.h"
#include "model/stateEffect.h"

#include <algorithm>
#include <cmath>
#include <optional>

// Prices, stocks and the sums of effects

/** 0 for a key that is not there. */
template <class Map>
static typename Map::mapped_type valueOf(const Map& values, const typename Map::key_type& key)
{
    // Looks up with find because operator[] would insert the missing key into the shared map.
    const auto found = values.find(key);
    return found == values.end() ? typename Map::mapped_type{} : found->second;
}

/** At least 1, within what an integer takes. */
static int wholeGold(float gold)
{
    // The largest float below 2^31, so the cast can't overflow. Fractions are dropped, and a
    // result that is not a number fails the comparison and becomes 1.
    constexpr float most = 2147483520;
    return gold >= 1 ? static_cast<int>(std::min(gold, most)) : 1;
}

int CCCommonUtils::getGoldByTime(int seconds)
{
    // Without this, no waiting time at all would cost 1 gold, the minimum of wholeGold.
    if (seconds == 0)
        return 0;
    // "k1" seconds for one gold at an hour, and "k2" bends that for other times.
    const std::map<std::string, float>& factors = GlobalData::shared()->goldTimeFactors;
    const auto hours = static_cast<float>(seconds / 3600.0);
    // If k1 were 60 and k2 50, one hour would cost 3600 / 60 = 60 gold, and four hours 14400 / (2
    // * 60) = 120, since the root of 4 is 2. A positive k2 thus makes long times cheaper per hour.
    return wholeGold(seconds / (std::pow(hours, valueOf(factors, "k2") / 100) * valueOf(factors, "k1")));
}

int CCCommonUtils::getResGlodByType(int type, int amount)
{
    const auto& [bounds, curves, lastCurve, rates] = GlobalData::shared()->goldResourceFactors;
    const auto key = [](int number) { return "k" + std::to_string(number); };
    const auto wanted = static_cast<float>(amount);

    // The index is the resource type and the entry the number of its key: wood, type 0, reads
    // "k2". Another type gets rate 0.
    static constexpr int rateKeys[] = {2, 4, 3, 1, 5}; // of wood, stone, iron, food and silver
    const float rate = type >= 0 && type <= 4 ? valueOf(rates, key(rateKeys[type])) : 0;
    // Silver is priced in a straight line and skips the curves. As everywhere in this method, an
    // amount of 0 still costs at least 1.
    if (type == 4)
        return wholeGold(wanted * rate);

    // Each of the amounts up to four bounds has its own curve; what lies above has the last one.
    int bracket = 0;
    // Compares the bare amount, before the rate is applied. An amount equal to a bound stays in
    // the lower bracket.
    while (bracket < 4 && wanted > valueOf(bounds, key(bracket + 1)))
        ++bracket;
    const std::map<std::string, float>& curve = bracket < 4 ? curves : lastCurve;
    // Each curve takes three keys in a row: factor, exponent, offset. With bounds of 1000 and
    // 5000, an amount of 5000 stops at bracket 1 and uses k4, k5 and k6. Above the fourth bound
    // the keys start again at k1, in lastCurve.
    const int first = bracket < 4 ? bracket * 3 + 1 : 1;
    return wholeGold(std::pow(wanted * rate, valueOf(curve, key(first + 1))) * valueOf(curve, key(first)) +
                     valueOf(curve, key(first + 2)));
}

bool CCCommonUtils::isLackOfGold(int amount)
{
    return GlobalData::shared()->playerInfo.gold < amount;
}

int CCCommonUtils::getCurResourceByType(int type)
{
    const ResourceInfo& stock = GlobalData::shared()->resourceInfo;
    switch (type)
    {
    case 0:
        return stock.wood;
    case 1:
        return stock.stone;
    case 2:
        return stock.iron;
    case 3:
        return stock.food;
    case 4:
        return stock.silver;
    // Gold and crystal are kept in playerInfo and read as 0 here; isEnoughResourceByType checks
    // those two itself.
    default:
        return 0;
    }
}

bool CCCommonUtils::isEnoughResourceByType(int type, int amount)
{
    if (type >= 0 && type <= 4)
        return getCurResourceByType(type) >= amount;
    if (type == 5)
        return !isLackOfGold(amount);
    // A type without a known stock is never enough, even for an amount of 0.
    return type == 8 && GlobalData::shared()->playerInfo.crystal >= amount;
}

int CCCommonUtils::getResourceLoadByType(int type)
{
    // The list needs an entry for each of the types 0 to 5.
    return type >= 0 && type <= 5 ? GlobalData::shared()->resourceWeights[type] : 1;
}

int CCCommonUtils::getSoulExChangeNeedByColor(int quality)
{
    // Quality 1 is the first entry of the list; qualities outside 1 to 3 need 1.
    return quality >= 1 && quality <= 3 ? GlobalData::shared()->generalConfig.soulExchangeNeed[quality - 1]
                                        : 1;
}

bool CCCommonUtils::checkGeneralState(int status)
{
    const std::map<std::string, GeneralInfo>& heroes = GlobalData::shared()->generalMap;
    return std::any_of(heroes.begin(), heroes.end(),
                       [status](const auto& hero) { return hero.second.status == status; });
}

bool CCCommonUtils::isFormationOpen(int /*index*/)
{
    return true;
}

int CCCommonUtils::getFormationOpenNum()
{
    int most = 0;
    for (const auto& [level, count] : GlobalData::shared()->generalConfig.formationOpenByLevel)
    {
        // Takes the largest count among the levels reached, so counts need not rise with the
        // level. With 1 slot at level 1, 2 at 5 and 3 at 12, a player of level 7 has 2.
        if (level <= GlobalData::shared()->playerInfo.level)
            most = std::max(most, count);
    }
    return most;
}

int CCCommonUtils::getNextFormationOpenLevel()
{
    const std::map<int, int>& levels = GlobalData::shared()->generalConfig.formationOpenByLevel;
    // Looks for the first level strictly above the player's, because his own level already counts
    // as reached in getFormationOpenNum. In that example level 7 gives 12, and level 12 gives -1.
    const auto next = levels.upper_bound(GlobalData::shared()->playerInfo.level);
    return next == levels.end() ? -1 : next->first;
}

/** What a prayer at the best barracks yields; 0 without one. */
static int prayerOutput(int FunBuildInfo::*factor)
{
    // The key of the highest barracks, looked up in buildingMap; the member pointer then picks
    // which of its fields is the base output.
    const int key = FunBuildController::getInstance()->getMaxLvBuildByType(FunBuildController::barracks);
    const std::map<int, FunBuildInfo>& buildings = GlobalData::shared()->buildingMap;
    const auto building = buildings.find(key);
    if (building == buildings.end())
        return 0;
    // Entry "210" is a bonus in percent: a base of 200 with a bonus of 15 gives 200 * 115 / 100 =
    // 230. Without the entry the base stays as it is.
    return building->second.*factor * (valueOf(GlobalData::shared()->outputPerHour, "210") + 100) / 100;
}

int CCCommonUtils::getNormalPray()
{
    return prayerOutput(&FunBuildInfo::para1);
}

int CCCommonUtils::getIronPray()
{
    return prayerOutput(&FunBuildInfo::para3);
}

float CCCommonUtils::getEffectValueByNum(int effectNumber, bool withHeroes)
{
    GlobalData* game = GlobalData::shared();
    float sum = 0;
    if (const auto states = game->stateEffects.find(effectNumber); states != game->stateEffects.end())
    {
        // Read once, so that all the states are judged by the same moment.
        const int now = worldTime();
        for (const stateEffect& state : states->second)
        {
            // A state counts until its end time, not at it. One without an end time reads as 0 and
            // has therefore expired.
            if (now < valueOf(game->statusEndTimes, state.stateId))
                sum += static_cast<float>(state.effVal);
        }
    }

    float base = valueOf(game->effectValues, effectNumber) + getVipEffectValueByNum(effectNumber);
    if (withHeroes)
        base += GeneralManager::getInstance()->getValueByEffect(effectNumber);
    sum += getOfficerValueByNum(effectNumber) + base;
    // For gathering speed this call clears territoryEffectOn, so the next sum lacks the territory
    // share until the flag is set again.
    sum += getTerritoryEffectValueByNum(effectNumber);
    sum += valueOf(EquipmentController::getInstance()->m_effectValues, effectNumber);
    // Alliance research counts only while the player is a member, whatever the map holds.
    if (game->playerInfo.isInAlliance())
        sum += valueOf(ScienceController::getInstance()->m_allianceEffects, effectNumber);
    return sum + QBFriendsGarrisonController::getInstance()->getEffectByNum(effectNumber);
}

float CCCommonUtils::getVipEffectValueByNum(int effectNumber)
{
    return static_cast<float>(valueOf(GlobalData::shared()->vipEffects, effectNumber));
}

float CCCommonUtils::getOfficerValueByNum(int effectNumber)
{
    const std::string& office = GlobalData::shared()->playerInfo.officer;
    if (office.empty())
        return 0;
    const ValueDict* row = rowOf(office);
    const std::vector<int> numbers = numbersOf(row->getText("para1"));
    const std::vector<int> values = numbersOf(row->getText("para2"));
    // The two lists are pairs by position, so different lengths leave no way to match them. With
    // numbers 66 and 67 and values 5 and 10, effect 67 gives 10.
    if (numbers.size() != values.size())
        return 0;
    for (size_t i = 0; i < numbers.size(); ++i)
    {
        if (numbers[i] == effectNumber)
            return static_cast<float>(values[i]);
    }
    return 0;
}

/** What one share of alliance territory adds to an effect. */
static int territoryValue(int effectNumber)
{
    int value = 0;
    for (const ValueDict* row : rowsOf("territory_effect"))
    {
        const std::vector<int> numbers = numbersOf(row->getText("k1"));
        // Only rows that list one effect or four take part; others are passed over.
        if (numbers.size() != 1 && numbers.size() != 4)
            continue;
        if (std::ranges::count(numbers, effectNumber) > 0)
            value = row->getInt("k2"); // the last row counts
    }
    return value;
}

float CCCommonUtils::getTerritoryEffectValueByNum(int effectNumber)
{
    GlobalData* game = GlobalData::shared();
    if (effectNumber == EffectId::gatheringSpeed)
    {
        // Only for the resource tile whose details have just come, and once for each.
        if (game->territoryEffectOn != 1)
            return 0;
        // Cleared before returning, which makes the bonus a single use. It is the plain table
        // value, not multiplied by the number of shares as below.
        game->territoryEffectOn = 0;
        return static_cast<float>(territoryValue(effectNumber));
    }
    if (game->territoryPositiveEffect <= 0 && game->territoryEffectOn != 1)
        return 0;
    // A table value of 5 with 3 shares gives 15.
    return static_cast<float>(territoryValue(effectNumber) * game->territoryPositiveEffect);
}

float CCCommonUtils::getTerritoryNegativeEffectValueByNum(int effectNumber)
{
    const int shares = GlobalData::shared()->territoryNegativeEffect;
    // Takes the same table value as the positive side and keeps its sign. getEffectValueByNum does
    // not include this amount, so a caller who needs it has to ask for it separately.
    return shares < 1 ? 0 : static_cast<float>(territoryValue(effectNumber) * shares);
}
