/*
 * Works out counts, prices and times for soldiers, traps and wounded from the maps in GlobalData,
 * and writes into these what the server reports. The wounded wait in "dead" and are in treatment
 * in "heal": cancelTreate moves them back to waiting, and setTreatEndTime with 0 turns them into
 * free soldiers. Most formulas pass through times and toInt, which keep large results within an
 * int. Changes that views have to show are followed by notices, and the commands that end a queue
 * early clear its finish time at once.
 */
#include "controller/ArmyController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCRapidXMLParser.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/NumberLists.h"
#include "Ext/OnlyOne.h"
#include "Net/command/ArmyCommands.h"
#include "Net/command/HealingCommands.h"
#include "controller/ActivityController.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/TroopsController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "model/ArmyInfo.h"
#include "model/EffectId.h"
#include "model/GlobalData.h"
#include "model/TreatInfo.h"

#include <algorithm>
#include <array>
#include <climits>
#include <cmath>
#include <numeric>

// The formulas round as the server's do: what is a float here stays one.

namespace
{
OnlyOne<ArmyController> instance;

// Hands the effect over as a float. Widening it to double could shift a result that lies close to
// a whole number.
float effect(int number)
{
    return CCCommonUtils::getEffectValueByNum(number);
}

/** Truncates. What the player can type is no reason for a price to wrap around. */
int toInt(double value)
{
    // The limits apply before the value becomes an int: 3000000000 gives 2147483647 and not a
    // negative price.
    return static_cast<int>(std::clamp<long long>(integerOf(value), INT_MIN, INT_MAX));
}

// Multiplied as doubles, since 100000 soldiers at 50000 each would already overflow an int.
int times(int num, int each)
{
    return toInt(static_cast<double>(num) * each);
}

// Does not add an entry for an unknown id, as the map's brackets would. The pointer stays valid
// until that entry is erased, even when others are added.
template <class Record>
Record* findIn(std::map<std::string, Record>& records, const std::string& id)
{
    const auto found = records.find(id);
    return found == records.end() ? nullptr : &found->second;
}

// Adds up in double and limits the result once at the end, so that the running sum cannot
// overflow.
template <class Record, class Count>
int sumOf(const std::map<std::string, Record>& records, const Count& count)
{
    double sum = 0;
    for (const auto& [id, record] : records)
        sum += count(record);
    return toInt(sum);
}

// The pointer to a member chooses which parameter is added up. Whether a building is unlocked is
// not asked here, unlike in getBestMarchSize.
int sumOfBuildings(int type, int FunBuildInfo::*parameter)
{
    int sum = 0;
    for (const auto& [key, building] : GlobalData::shared()->buildingMap)
        if (FunBuildController::isOfType(key, type))
            sum += building.*parameter;
    return sum;
}

int atHome(const ArmyInfo& kind)
{
    return std::max(kind.free, 0);
}

// A double, because two large ints could overflow when added.
double atHomeOrAway(const ArmyInfo& kind)
{
    return static_cast<double>(atHome(kind)) + std::max(kind.march, 0);
}

/** Two of the eight arms make a kind, 1 to 4; 0 for any other arm. */
int kindOf(const ArmyInfo& soldiers)
{
    const int arm = rowOf(soldiers.armyId)->getInt("arm");
    // The division drops the half: arms 1 and 2 give 1, arm 3 gives 2, arm 8 gives 4.
    return arm >= 1 && arm <= 8 ? (arm + 1) / 2 : 0;
}
} // namespace

ArmyController* ArmyController::getInstance()
{
    return instance.get([] { return new ArmyController; });
}

void ArmyController::purgeData()
{
    instance.end();
}

// Records

ArmyInfo* ArmyController::findSoldiers(const std::string& id)
{
    return findIn(GlobalData::shared()->armyMap, id);
}

ArmyInfo* ArmyController::findTraps(const std::string& id)
{
    return findIn(GlobalData::shared()->fortMap, id);
}

TreatInfo* ArmyController::findWounded(const std::string& id)
{
    return findIn(GlobalData::shared()->treatMap, id);
}

std::vector<std::string> ArmyController::getCreateSoldierIds(const std::string& list, bool traps)
{
    // Chosen once, so that the loop and the sort look into the same map.
    const auto find = traps ? findTraps : findSoldiers;
    std::vector<std::string> ids;
    for (const auto& [level, number] : pairsOf(list))
    {
        const std::string id = std::to_string(number);
        if (ArmyInfo* kind = find(id))
        {
            // Written into the shared record, not just used here. The sort below reads it back, so
            // it has to be set first.
            kind->unlockLevel = level;
            ids.push_back(id);
        }
    }
    // Ids of the same level keep the order of the list. The lookup cannot fail here, since only
    // ids that were found have been added.
    std::ranges::stable_sort(ids, {}, [&](const std::string& id) { return find(id)->unlockLevel; });
    return ids;
}

// Counts

int ArmyController::getTotalArmy()
{
    return sumOf(GlobalData::shared()->armyMap, atHomeOrAway);
}

int ArmyController::getTotalFree()
{
    return sumOf(GlobalData::shared()->armyMap, atHome);
}

int ArmyController::getTotalFreeByType(int kind)
{
    // Any number outside 1 to 4 is taken as kind 1.
    const int wanted = kind >= 1 && kind <= 4 ? kind : 1;
    // The free soldiers are checked first, which spares the look into the table for kinds that
    // have none at home.
    return sumOf(GlobalData::shared()->armyMap, [=](const ArmyInfo& soldiers)
                 { return soldiers.free > 0 && kindOf(soldiers) == wanted ? soldiers.free : 0; });
}

int ArmyController::getArmyNumByType(const std::string& id)
{
    const ArmyInfo* soldiers = findSoldiers(id);
    return soldiers ? soldiers->free + soldiers->march : 0;
}

int ArmyController::getTotalFortNum()
{
    return sumOf(GlobalData::shared()->fortMap, atHome);
}

// Counts those in treatment; those still waiting for it are counted by getTotalDead.
int ArmyController::getTotalTreat()
{
    return sumOf(GlobalData::shared()->treatMap, [](const TreatInfo& wounded) { return wounded.heal; });
}

int ArmyController::getTotalDead()
{
    return sumOf(GlobalData::shared()->treatMap, [](const TreatInfo& wounded) { return wounded.dead; });
}

int ArmyController::getMaxNumByType(int kind, bool raw)
{
    // Indexed by the kind of room, so the order has to be that of the constants from soldierRoom
    // to woundedRoom.
    static constexpr int buildings[] = {FunBuildController::militaryTent, FunBuildController::wall,
                                        FunBuildController::hospital};
    if (kind < soldierRoom || kind > woundedRoom)
        return 0;
    const int places = sumOfBuildings(buildings[kind], &FunBuildInfo::para1);
    // The places of the buildings alone. No effect enlarges the room for soldiers, so for them raw
    // makes no difference.
    if (raw || kind == soldierRoom)
        return places;
    if (kind == trapRoom)
        return toInt(effect(EffectId::trapPlaces) + static_cast<float>(places));
    // The extra places are added before the growth and so grow too: 1000 places, 200 extra and 10
    // percent give 1320.
    return toInt((static_cast<float>(places) + effect(EffectId::hospitalPlaces)) *
                 (effect(EffectId::hospitalGrowth) / 100 + 1));
}

/** Each kind keeps its share of the room; the largest takes what the rounding leaves. */
static void fitSquares(std::array<int, 4>& squares, int room)
{
    const int total = std::accumulate(squares.begin(), squares.end(), 0);
    if (total <= room)
        return;
    // Held by reference, so that the loop can tell it by its address from another kind with the
    // same count, and the last line can write to it.
    int& largest = *std::ranges::max_element(squares);
    // What the other three do not take falls to the largest, so the four add up to the room
    // exactly.
    int left = room;
    for (int& count : squares)
    {
        if (&count == &largest)
            continue;
        const auto share = static_cast<float>(static_cast<double>(room) * count / total);
        count = toInt(std::ceil(share) - share >= 0.5f ? std::ceil(share) : std::floor(share));
        left -= count;
    }
    largest = left;
}

// Splits the soldiers at home into squares for the drill grounds. The result is in the order of
// kinds 2, 1, 3, 4: first four counts of squares, then four counts of soldiers. Callers depend on
// these positions.
std::vector<int> ArmyController::getSoldierSqerNum()
{
    constexpr int soldiersOfASquare = 360;
    constexpr int squaresOfAGround = 9;
    std::array<int, 4> free{};
    std::array<int, 4> squares{};
    for (int index = 0; index < 4; ++index)
    {
        free[index] = getTotalFreeByType(index + 1);
        // A square that is begun counts, and a kind without soldiers still gets one: 0 gives 1,
        // 359 gives 1, 400 gives 2.
        squares[index] = free[index] / soldiersOfASquare + 1;
    }
    // Counted as one ground at least, which leaves room for 9 squares even when there is none.
    const int grounds = std::max(FunBuildController::getInstance()->getCurrDrillNumsCanHaveSoldier(), 1);
    fitSquares(squares, grounds * squaresOfAGround);
    return {squares[1], squares[0], squares[2], squares[3], free[1], free[0], free[2], free[3]};
}

// Upkeep and load

static int afterSaving(float upkeep)
{
    // Rounded up after the saving: an upkeep of 10.2 with 50 percent saved costs 6. A saving
    // beyond 100 percent makes it 0, not negative.
    return toInt(std::ceil(upkeep * std::max(1 - effect(EffectId::upkeepSaving) / 100, 0.f)));
}

int ArmyController::getTotalUpKeep()
{
    // Rounded once for all kinds together. Two kinds of 0.4 each cost 1 in total, while getUpKeep
    // gives 1 for each alone, so the single figures need not add up to this one.
    float upkeep = 0;
    for (const auto& [id, soldiers] : GlobalData::shared()->armyMap)
        upkeep += soldiers.upkeep * static_cast<float>(atHomeOrAway(soldiers));
    return afterSaving(upkeep);
}

int ArmyController::getUpKeep(ArmyInfo* info)
{
    return getUpKeep(info, info->free + info->march);
}

int ArmyController::getUpKeep(ArmyInfo* info, int num)
{
    return afterSaving(info->upkeep * static_cast<float>(num));
}

float ArmyController::getLoad(ArmyInfo* info, bool withGeneral, int num)
{
    // Kept as a double, and the result is not cut to a whole number: 100 soldiers with a load of 5
    // and a bonus of 20 percent carry about 600.
    const double bonus = CCCommonUtils::getEffectValueByNum(EffectId::loadBonus, withGeneral);
    return static_cast<float>(times(num, info->load) * (bonus / 100 + 1));
}

// Hunting

/** How many soldiers the best drill ground whose troops are at home can send. */
static int getBestMarchSize()
{
    const auto& marches = WorldController::getInstance()->curMarchTroops;
    const FunBuildInfo* best = nullptr;
    for (const auto& [key, building] : GlobalData::shared()->buildingMap)
    {
        if (!FunBuildController::isOfType(key, FunBuildController::drillGround) || !building.isUnlocked)
            continue;
        // A ground is idle if its troops are listed with out at 0. One whose troops are not listed
        // at all does not count.
        const bool isIdle = std::ranges::any_of(marches, [&uuid = building.uuid](const auto& troops)
                                                { return troops.uuid == uuid && troops.out == 0; });
        // Of several grounds with the same level, the first in the map stays.
        if (isIdle && (!best || building.level > best->level))
            best = &building;
    }
    return best ? TroopsController::getMarchSize(best->para1) : 0;
}

// Adds up the power of the best army that can leave now, by filling the march with the strongest
// kinds first. With room for 100, and 60 free of the strongest and 80 of the next, it counts 60
// and 40. Without an idle ground the room is 0, and so is the result. The value is also kept in
// curArmsMax.
float ArmyController::refreshCurArmsMax()
{
    std::vector<const ArmyInfo*> strongestFirst;
    // Pointers into the map, so that sorting leaves the records where they are.
    for (const auto& [id, soldiers] : GlobalData::shared()->armyMap)
        strongestFirst.push_back(&soldiers);
    std::ranges::stable_sort(strongestFirst, std::greater(), &ArmyInfo::power);

    curArmsMax = 0;
    int room = getBestMarchSize();
    for (const ArmyInfo* soldiers : strongestFirst)
    {
        const int sent = std::min(soldiers->free, room);
        curArmsMax += static_cast<float>(sent) * soldiers->power;
        room -= sent;
        if (room < 1)
            break;
    }
    return curArmsMax;
}

/** The id of the next monster to hunt; empty when all are beaten. */
static std::string getNextMonster()
{
    const ValueDict* hunt = LocalController::shared()->DBXMLManager()->findObject("810000");
    const std::vector<std::string> ladder =
        CCCommonUtils::splitString(hunt ? hunt->getText("list") : "", ",");
    const int next = WorldController::getInstance()->maxMonsterLevelKilled;
    // The list counts from 0, so the highest level beaten is already the index of the next
    // monster: after level 3 comes ladder[3], the fourth entry. Past the end nothing is left to
    // hunt.
    return next >= 0 && next < std::ssize(ladder) ? ladder[next] : "";
}

float ArmyController::refreshNextMonsterArms()
{
    const ValueDict* monster = LocalController::shared()->DBXMLManager()->findObject(getNextMonster());
    // noMonster is also the result for a row that has no "arms".
    nextMonsterArms =
        monster && monster->has("arms") ? static_cast<float>(monster->getInt("arms")) : noMonster;
    return nextMonsterArms;
}

bool ArmyController::hasStaminaForHunt()
{
    return WorldController::getInstance()->canAttackMonster(getNextMonster());
}

// Counts from the server

void ArmyController::refreshArmyFreeNum(ValueDict* data, bool notify)
{
    if (ArmyInfo* soldiers = findSoldiers(data->getText("id")))
    {
        soldiers->free = std::max(data->getInt("free"), 0);
        data->read("march", soldiers->march);
    }
    if (!notify)
        return;
    // Sent even if the id was unknown and no count has changed.
    post(armyNumChange);
    post(updateGhostNum);
}

void ArmyController::refreshFortFreeNum(ValueDict* data)
{
    if (ArmyInfo* traps = findTraps(data->getText("id")))
        traps->free = std::max(data->getInt("free"), 0);
}

// Changes the number of waiting wounded of a kind. One that is not in the map yet gets an entry,
// in contrast to refreshTreat, which passes over unknown ids.
void ArmyController::refreshTreatDeadNum(ValueDict* data)
{
    const std::string id = data->getText("id");
    if (TreatInfo* wounded = findWounded(id))
        wounded->dead = data->getInt("dead");
    else
        GlobalData::shared()->treatMap[id] = TreatInfo(data);
}

void ArmyController::refreshTreat(ValueDict* data)
{
    if (TreatInfo* wounded = findWounded(data->getText("id")))
    {
        wounded->dead = data->getInt("dead");
        // Those in treatment are dropped from the count without joining the free soldiers, which
        // setTreatEndTime would make of them.
        wounded->heal = 0;
    }
}

// Handles the soldiers or traps that a building hands out. An error takes back the power counted
// for them, an unknown id is ignored, and otherwise the counts are taken over, the power is added
// and the views are told.
void ArmyController::getSoldierWhenServerPush(ValueDict* message)
{
    const ValueDict* params = message->dict("params");
    if (const std::string error = params->getText("errorCode"); !error.empty())
    {
        CCCommonUtils::flyText(localText(error));
        // The exchange sets the amount to 0 as it is taken off, so a second error takes off
        // nothing more.
        player().armyPower -= std::exchange(player().collectedArmyPower, 0);
        return;
    }
    const std::string id = params->getText("armyId");
    if (!findSoldiers(id) && !findTraps(id))
        return;
    post(armyNumChange);
    post(updateArmyData);

    const int num = params->getInt("num");
    const int buildingType = QueueController::getBuildingKeyByQid(params->getInt("type"));
    FunBuildController::getInstance()->m_soldiersShown[buildingType] = num;
    // Without a queue the counts and the power stay as they are; the notices go out all the same.
    if (params->getInt("qid") != QueueController::noQueue)
    {
        // The building decides which map is searched. The lookup can come back empty, which
        // addCollectedPower accepts.
        ArmyInfo* kind = buildingType == FunBuildController::trapWorkshop ? findTraps(id) : findSoldiers(id);
        if (kind)
        {
            kind->free = params->getInt("free");
            kind->train = kind->remain = params->getInt("remain");
        }
        addCollectedPower(kind, num);
    }
    post(resetTrainNum, buildingType);
    post(troopsHarvest);
    // Cleared once the collection is over, so that a later error has nothing to take off.
    player().collectedArmyPower = 0;
}

// A null kind adds no power, but the notice is still sent.
void ArmyController::addCollectedPower(const ArmyInfo* kind, int num)
{
    player().powerBeforeUpdate = player().powerAfterUpdate;
    player().collectedArmyPower = 0;
    if (kind)
    {
        // The fraction is dropped: 3 soldiers with a power of 2.5 add 7. The kind decides whether
        // the army's or the traps' power grows by it.
        player().collectedArmyPower = std::max(std::trunc(kind->power * static_cast<float>(num)), 0.f);
        (kind->isArmy ? player().armyPower : player().fortPower) += player().collectedArmyPower;
    }
    post(collectSoldierAddPower);
}

// Training

int ArmyController::getTrainTime(int num, const ArmyInfo& info)
{
    const int building = info.isArmy ? FunBuildController::militaryTent : FunBuildController::trapWorkshop;
    const auto bonus = static_cast<float>(sumOfBuildings(building, &FunBuildInfo::para2));
    const float seconds = static_cast<float>(times(num, info.time)) / (bonus / 100 + 1);
    if (!info.isArmy)
        return toInt(seconds / (effect(EffectId::trapSpeed) / 100 + 1));
    const int kind = kindOf(info);
    // The general speed and that of the kind are added before dividing, not applied one after the
    // other. The ids of the four kinds' effects have to follow each other in the order of the
    // kinds.
    const float speed =
        effect(EffectId::trainingSpeed) + (kind == 0 ? 0 : effect(EffectId::infantrySpeed + kind - 1));
    // Cut to whole milliseconds between the two divisions. Leaving this step out could change the
    // final second. Traps do without it.
    const float milliseconds = std::trunc(seconds * 1000);
    return toInt(milliseconds / (speed / 100 + 1) / 1000);
}

// This and the four prices below are plain products: no effect lowers what training costs.
int ArmyController::getTrainSilver(int num, const ArmyInfo& info)
{
    return times(num, info.silver);
}

int ArmyController::getTrainWood(int num, const ArmyInfo& info)
{
    return times(num, info.wood);
}

int ArmyController::getTrainFood(int num, const ArmyInfo& info)
{
    return times(num, info.food);
}

int ArmyController::getTrainIron(int num, const ArmyInfo& info)
{
    return times(num, info.iron);
}

int ArmyController::getTrainStone(int num, const ArmyInfo& info)
{
    return times(num, info.stone);
}

// Healing

/** An unknown kind costs nothing and takes no time. */
static ArmyInfo soldiersOf(const TreatInfo& wounded)
{
    const ArmyInfo* soldiers = ArmyController::findSoldiers(wounded.armyId);
    return soldiers ? *soldiers : ArmyInfo();
}

// Takes a percentage of the training price, less the saving: 10 wounded at 200 each with 50
// percent and a saving of 25 cost 2000 * 0.5 * 0.75 = 750. Silver has a percentage of its own, and
// the four other resources share healRes.
static int getHealingCost(int num, const TreatInfo& wounded, int ArmyInfo::*price)
{
    const ArmyInfo soldiers = soldiersOf(wounded);
    const int percent = price == &ArmyInfo::silver ? soldiers.healSilver : soldiers.healRes;
    const float toPay = 1 - effect(EffectId::healingSaving) / 100;
    return toInt(times(num, soldiers.*price) * (percent / 100.0 * toPay));
}

int ArmyController::getTreatSilver(int num, const TreatInfo& wounded)
{
    return getHealingCost(num, wounded, &ArmyInfo::silver);
}

int ArmyController::getTreatWood(int num, const TreatInfo& wounded)
{
    return getHealingCost(num, wounded, &ArmyInfo::wood);
}

int ArmyController::getTreatFood(int num, const TreatInfo& wounded)
{
    return getHealingCost(num, wounded, &ArmyInfo::food);
}

int ArmyController::getTreatIron(int num, const TreatInfo& wounded)
{
    return getHealingCost(num, wounded, &ArmyInfo::iron);
}

int ArmyController::getTreatStone(int num, const TreatInfo& wounded)
{
    return getHealingCost(num, wounded, &ArmyInfo::stone);
}

int ArmyController::getTreatTime(int num, const TreatInfo& wounded)
{
    const ArmyInfo soldiers = soldiersOf(wounded);
    // healTime is in thousandths of the training time: with 500, healing takes half as long as
    // training.
    const float share = static_cast<float>(soldiers.healTime) / 1000;
    const float speed = effect(EffectId::healingSpeed);
    if (!GlobalData::shared()->crossKingdomFight)
        return toInt(static_cast<float>(times(num, soldiers.time)) * share / (speed / 100.0 + 1));

    // The war between kingdoms runs by a faster clock.
    const ActivityController* war = ActivityController::getInstance();
    float each = static_cast<float>(soldiers.time) * share / (speed / 100 + 1);
    each *= 1 / static_cast<float>(war->m_ckfHealDivisor);
    // The power is taken of the whole time and not of each soldier's. With an exponent of 0.5, for
    // example, 400 seconds become 20, so larger numbers gain more.
    return toInt(std::pow(static_cast<float>(num) * each, war->m_ckfHealExponent));
}

// Finds how many wounded the resources in stock can pay for, best kinds first, and leaves the
// number for each kind it reaches in its toHeal.
int ArmyController::getTreatSolidierMaxNum()
{
    std::vector<TreatInfo*> bestFirst;
    for (auto& [id, wounded] : GlobalData::shared()->treatMap)
        if (wounded.dead > 0)
            bestFirst.push_back(&wounded);
    // The last two digits of the id serve as the rank of a kind: one that ends in 12 comes before
    // one that ends in 05.
    std::ranges::stable_sort(bestFirst, std::greater(),
                             [](const TreatInfo* wounded) { return wholeOf(wounded->armyId) % 100; });

    const ResourceInfo& owned = GlobalData::shared()->resourceInfo;
    // Copies of the stock, which the loop uses up without touching what the player owns. Silver is
    // not among them and so sets no limit here.
    std::pair<int ArmyInfo::*, int> stocks[] = {{&ArmyInfo::food, owned.food},
                                                {&ArmyInfo::wood, owned.wood},
                                                {&ArmyInfo::iron, owned.iron},
                                                {&ArmyInfo::stone, owned.stone}};
    int total = 0;
    for (TreatInfo* wounded : bestFirst)
    {
        const ArmyInfo soldiers = soldiersOf(*wounded);
        const double percent = soldiers.healRes * (1 - effect(EffectId::healingSaving) / 100.0);
        wounded->toHeal = wounded->dead;
        for (const auto& [price, stock] : stocks)
        {
            // A resource that costs nothing sets no limit, and skipping it also avoids dividing by
            // zero.
            if (soldiers.*price <= 0 || percent <= 0)
                continue;
            // How many could be trained at the full price, in whole soldiers; the next line scales
            // this to the healing price. A stock of 1050 at 100 each gives 10, and at 50 percent
            // that heals 20.
            const int trainable = std::max(stock, 0) / soldiers.*price;
            wounded->toHeal = std::min(wounded->toHeal, toInt(trainable * 100.0 / percent));
        }
        total += wounded->toHeal;
        // Some resource has run short. Weaker kinds are not tried with what is left.
        if (wounded->toHeal < wounded->dead)
            break;
        // Uses the same calculation as the prices shown for healing, so that the stock falls by
        // what would really be charged.
        for (auto& [price, stock] : stocks)
            stock -= getHealingCost(wounded->toHeal, *wounded, price);
    }
    return total;
}

void ArmyController::setTreatFinishTime(long seconds)
{
    treatFinishTime = GlobalData::shared()->changeTime(seconds);
}

// A time of 0 means that the healing is done: those in treatment become free soldiers and the
// player is told. Any other time is just noted.
void ArmyController::setTreatEndTime(double time)
{
    if (time == 0)
    {
        for (auto& [id, wounded] : GlobalData::shared()->treatMap)
        {
            // The wounded are filed under the id of their soldiers. For a kind that is not in
            // armyMap the healed are cleared without being added anywhere.
            if (ArmyInfo* soldiers = findSoldiers(id))
                soldiers->free += wounded.heal;
            // Cleared so that a second call with 0 adds nobody twice.
            wounded.heal = 0;
        }
        CCCommonUtils::flyHint("hospital_icon.png", localText("103677"), localText("103678"));
        post(armyNumChange);
        post(troopsChange);
        post(healingChange);
    }
    treatFinishTime = toInt(time);
}

void ArmyController::cancelTreate()
{
    treatFinishTime = 0;
    // Reads and clears in one step: 30 waiting and 20 in treatment become 50 and 0, and a repeated
    // call changes nothing.
    for (auto& [id, wounded] : GlobalData::shared()->treatMap)
        wounded.dead += std::exchange(wounded.heal, 0);
}

// Speeding up and collecting

bool ArmyController::costCD(int queueKey, const std::string& itemId)
{
    constexpr int fromTheArmy = 1;
    return QueueController::getInstance()->speedUpWithItem(queueKey, itemId, fromTheArmy);
}

void ArmyController::startFinishForce(const std::string& soldierId, const std::string& queueUuid,
                                      int buildKey)
{
    // Cleared before the server answers. An unknown id changes nothing here, but the command is
    // sent all the same.
    if (ArmyInfo* soldiers = findSoldiers(soldierId))
        soldiers->finishTime = 0;
    auto* command = new TrainSoldiertimeCommand(soldierId, queueUuid, buildKey);
    // The server is told of the guide's step at this one point of it; at others the command goes
    // without it.
    if (const std::string step = GuideController::share()->getCurGuideID(); step == "3074000")
        command->putParam("guideStep", step);
    command->sendAndRelease();
}

void ArmyController::startFinishFort(const std::string& trapId, const std::string& queueUuid)
{
    if (ArmyInfo* traps = findTraps(trapId))
        traps->finishTime = 0;
    (new FortEndCommand(trapId, queueUuid))->sendAndRelease();
}

void ArmyController::startFinishHospital(const std::string& queueUuid)
{
    (new TreatEndCommand(queueUuid))->sendAndRelease();
    // Only the clock is cleared. The wounded keep their heal count until setTreatEndTime with 0
    // makes soldiers of them.
    treatFinishTime = 0;
}

void ArmyController::startFinishOneSoldier(const std::string& soldierId, const std::string& queueUuid,
                                           int buildKey, int last)
{
    if (ArmyInfo* soldiers = findSoldiers(soldierId))
        soldiers->finishTime = 0;
    (new TrainOneSoldierCommand(soldierId, queueUuid, buildKey, last))->sendAndRelease();
}
