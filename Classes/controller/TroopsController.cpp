/*
 * Holds the choice of defenders and of the next march while it is edited, and settles it with the
 * server. Edits of soldiers move them between tmpFreeData and tmpDefenceData or tmpBattleData,
 * while selectedCount follows the number of kinds chosen. The defence goes out as text and comes
 * back as counts that replace defenceData. For a march, saveBattle queues the choice,
 * confirmBattle marks it, and retSaveBattle takes the oldest one off the soldiers at home, so
 * marches must leave in the order in which they were saved.
 */
#include "controller/TroopsController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/OnlyOne.h"
#include "Net/command/CityDefenseCommands.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/GeneralManager.h"
#include "controller/LocalController.h"
#include "engine/base/ValueArray.h"
#include "model/ArmyInfo.h"
#include "model/EffectId.h"
#include "model/GeneralInfo.h"
#include "model/GlobalData.h"

#include <algorithm>
#include <cmath>

namespace
{
OnlyOne<TroopsController> instance;

enum HeroStatus
{
    idle = 0,
    defending = 1,
    marching = 2
};

GeneralInfo* findHero(const std::string& uid)
{
    auto& heroes = GlobalData::shared()->generalMap;
    const auto hero = heroes.find(uid);
    return hero == heroes.end() ? nullptr : &hero->second;
}

void setHeroStatus(const std::string& uid, HeroStatus status)
{
    if (GeneralInfo* hero = findHero(uid))
        hero->status = status;
}

/** The kind of soldier that a hero leads; "" for an unknown hero. */
std::string getArmsOf(const std::string& uid)
{
    const GeneralInfo* hero = findHero(uid);
    return hero ? CCCommonUtils::getPropById(hero->generalId, "arms") : "";
}

TroopsController::Counts readCounts(RefObject* object)
{
    const ValueDict* numbers = CCCommonUtils::castDict(object);
    TroopsController::Counts counts;
    for (const ValueDict::Entry& entry : *numbers)
        counts[entry.key] = numbers->getInt(entry.key);
    return counts;
}

bool isRefused(const ValueDict* params)
{
    if (!params->has("errorCode"))
        return false;
    CCCommonUtils::flyText(localText("102271"));
    return true;
}

/** 0 for an unknown one. */
int getTroopsOfDrillGround(const std::string& uuid)
{
    const auto& grounds = GlobalData::shared()->drillsArmy;
    const auto ground = std::ranges::find(grounds, uuid, &DrillsArmyInfo::uuid);
    return ground == grounds.end() ? 0 : ground->troops;
}

/** Nobody marches from an unknown one. */
int getRoomOf(const std::string& drillUuid)
{
    const int troops = getTroopsOfDrillGround(drillUuid);
    // Without this test an unknown ground would still get the march base and the effects, since
    // getMarchSize adds them to 0.
    return troops == 0 ? 0 : TroopsController::getMarchSize(troops);
}
} // namespace

TroopsController* TroopsController::getInstance()
{
    return instance.get([] { return new TroopsController; });
}

void TroopsController::purgeData()
{
    instance.end();
}

TroopsController::~TroopsController() = default;

// The wall's defenders

void TroopsController::initDefenceData(ValueDict* defence)
{
    defenceData = readCounts(defence);
    autoDefenceData.clear();
    if (autoType != 1)
        return;
    for (const auto& [key, value] : defenceData)
        autoDefenceData[key] = 1;
}

void TroopsController::pushDefenceData(ValueDict* params)
{
    defenceData = readCounts(params->get("defense"));
    autoDefenceData.clear();
    for (const auto& [key, value] : defenceData)
    {
        autoDefenceData[key] = 1;
        setHeroStatus(key, defending);
    }
}

void TroopsController::saveDefence(int newAutoType, bool showHint)
{
    showSaveHint = showHint;
    lastDefenceText.clear();
    for (const auto& [uid, chosen] : tmpDefenceData)
    {
        setHeroStatus(uid, chosen < 1 ? idle : defending);
        if (chosen >= 1)
            lastDefenceText += uid + ":0|";
    }
    // Two chosen heroes a and b give "a:0|b:0|", and the last bar goes. With nobody chosen the
    // text is empty, and pop_back on it would be undefined.
    if (!lastDefenceText.empty())
        lastDefenceText.pop_back();
    (new TroopsCommand("wall.defence", lastDefenceText, newAutoType))->sendAndRelease();
    autoType = newAutoType;
}

void TroopsController::retSaveDefence(ValueDict* params)
{
    if (isRefused(params))
        return;
    defenceData = readCounts(params->get("defense"));
    if (showSaveHint)
        CCCommonUtils::flyText(localText(defenceData.empty() ? "102101" : "102199"));
}

// Switching on asks the server when no automatic defence is known; when one is known and autoType
// is 0, it is laid over the edit without a command. Switching off is sent if autoType is 1 and
// autoOffOnce still holds. Other calls change nothing, and the result is true in every case.
bool TroopsController::saveAutoDefence(int newAutoType)
{
    if (newAutoType == 1 && autoDefenceData.empty())
    {
        (new TroopsAutoCommand(1))->sendAndRelease();
        autoType = 1;
    }
    else if (newAutoType == 0 && autoType == 1 && autoOffOnce)
    {
        autoOffOnce = false;
        (new TroopsAutoCommand(0))->sendAndRelease();
        autoType = 0;
    }
    else if (newAutoType == 1 && autoType == 0)
        reSetAutoDefHero();
    return true;
}

void TroopsController::retSaveAutoDefence(ValueDict* params)
{
    if (isRefused(params) || autoType != 1)
        return;
    defenceData = autoDefenceData = readCounts(params->get("defense"));
    reSetAutoDefHero();
}

void TroopsController::reSetAutoDefHero()
{
    for (auto& [key, chosen] : tmpDefenceData)
        chosen = autoDefenceData.contains(key) ? 1 : 0;
    selectedCount = static_cast<int>(autoDefenceData.size());
    post(troopsBattle);
}

// Call it for a real change only: the old value is not compared, so setting 1 twice can count the
// same hero twice.
int TroopsController::updateTmpDefenceHeroData(const std::string& key, int value)
{
    tmpDefenceData[key] = value;
    if (value == 0 || value == 1)
        selHero(value == 1 ? 1 : -1);
    return value;
}

int TroopsController::updateTmpDefenceData(const std::string& key, int count, const std::string& soldierId)
{
    const int before = tmpDefenceData[key];
    // Only the difference moves between home and wall. With 30 chosen, 15 free and 50 asked for,
    // taken is 20 and is cut to 15: 45 are chosen and 0 free. Asking for 10 instead gives -20,
    // which no limit cuts, and free rises to 35. A negative count works as 0.
    int taken = std::max(count, 0) - before;
    if (taken >= 0)
        taken = std::min(taken, tmpFreeData[soldierId]);
    tmpDefenceData[key] += taken;
    tmpFreeData[soldierId] -= taken;
    announceChoice(before, before + taken);
    return tmpDefenceData[key];
}

void TroopsController::makeCurDefenceSoldiersType()
{
    curDefenceSoldiersType = defenceSoldierTypes;
    // emplace adds a hero's missing type with 0 but keeps the number of one already listed.
    // Unknown heroes are skipped, as their type would be "".
    for (const auto& [uid, value] : defenceData)
        if (value > 0 && findHero(uid))
            curDefenceSoldiersType.emplace(getArmsOf(uid), 0);
}

// The next march

int TroopsController::updateTmpBattleData(const std::string& key, int count, const std::string& soldierId,
                                          const std::string& drillUuid)
{
    const int before = tmpBattleData[key];
    int taken = std::max(count, 0) - before;
    // The number added is held to the ground's room and to the soldiers at home; giving back is
    // not limited. For an unknown ground the room is 0, so nothing can be added, but soldiers can
    // still be sent home.
    if (taken >= 0)
        taken = std::min({taken, getRoomOf(drillUuid), tmpFreeData[soldierId]});
    tmpBattleData[key] += taken;
    tmpFreeData[soldierId] -= taken;
    makeLoadNum(soldierId, taken, !generalsToSend.empty());
    announceChoice(before, before + taken);
    return tmpBattleData[key];
}

void TroopsController::announceChoice(int before, int after)
{
    post("msg_troops_soldier_update");
    // Only crossing zero changes the number of kinds: 0 to 5 counts one more, 5 to 9 nothing, 9 to
    // 0 one less.
    if ((before > 0) != (after > 0))
        selHero(after > 0 ? 1 : -1);
}

void TroopsController::makeLoadNum(const std::string& /*soldierId*/, int /*delta*/, bool withGeneral)
{
    totalLoad = 0;
    // The load is rounded down per kind before it is added, so two kinds of 10.6 give 20, not 21.
    for (const auto& [id, count] : tmpBattleData)
        if (ArmyInfo* soldiers = ArmyController::findSoldiers(id))
            totalLoad += std::floor(ArmyController::getInstance()->getLoad(soldiers, withGeneral, count));
    post(battleLoad);
}

void TroopsController::changeArrTime()
{
    minSpeed = 0;
    for (const auto& [id, count] : tmpBattleData)
    {
        const ArmyInfo* soldiers = ArmyController::findSoldiers(id);
        const int speed = soldiers ? soldiers->speed : 0;
        // A minSpeed of 0 means that none has been found yet: speeds of 8, 5 and 6 give 5. Kinds
        // with a count of 0 must be left out, or they would slow a march they do not join.
        if (count > 0 && (minSpeed == 0 || minSpeed > speed))
            minSpeed = speed;
    }
    post(troopsTime);
}

bool TroopsController::selHero(int delta)
{
    if (selectedCount + delta > maxSelected)
        return false;
    selectedCount += delta;
    post(troopsBattle);
    return true;
}

bool TroopsController::isFullHero()
{
    return selectedCount >= maxSelected;
}

bool TroopsController::isHaveDefHeroInBattle()
{
    return std::ranges::any_of(tmpBattleData, [this](const auto& chosen)
                               { return chosen.second >= 1 && defenceData.contains(chosen.first); });
}

void TroopsController::resetGeneralToSend()
{
    for (int slot = 0; slot < maxSelected; ++slot)
        generalsToSend[slot].clear();
}

void TroopsController::sortByIsHaveArmy(ValueArray* heroes, bool reverse)
{
    int sorted = 0;
    for (int index = 0; index < heroes->count(); ++index)
    {
        const auto atHome = freeAtStart.find(getArmsOf(heroes->getText(index)));
        // A hero with soldiers at home changes places with the first one not yet sorted. Of A, B,
        // C, D with soldiers for B and D, the order becomes B, A, C, D and then B, D, C, A, so the
        // rest may lose their order. A later reverse puts the sorted group last.
        if (atHome != freeAtStart.end() && atHome->second > 0)
            heroes->exchange(sorted++, index);
    }
    if (reverse)
        heroes->reverse();
}

ValueDict* TroopsController::saveBattle()
{
    ValueDict* chosen = ValueDict::create();
    sendTotal = 0;
    for (const auto& [id, count] : tmpBattleData)
    {
        if (count <= 0)
            continue;
        chosen->set(id, count);
        sendTotal += count;
    }
    // The returned pointer is also the ticket: dropBattle and confirmBattle find the saved choice
    // by it and not by its contents, so two equal marches stay apart.
    savedBattles.push_back({.chosen = chosen});
    return chosen;
}

void TroopsController::retSaveBattle()
{
    if (savedBattles.empty())
        return;
    // This holder must be made before the erase, which destroys the queue's own one, as the
    // dictionary is still read below.
    const CCSafeObject<ValueDict> sent = savedBattles.front().chosen;
    savedBattles.erase(savedBattles.begin());
    for (const auto& [slot, uid] : generalsToSend)
        setHeroStatus(uid, marching);
    for (const ValueDict::Entry& entry : *sent)
    {
        ArmyInfo* soldiers = ArmyController::findSoldiers(entry.key);
        if (!soldiers)
            continue;
        const int count = sent->getInt(entry.key);
        // With 100 free, 20 marching and 30 sent, this gives 50 marching and 70 free. The lower
        // bound covers a free count that has shrunk in the meantime.
        soldiers->march = std::max(soldiers->march + count, 0);
        soldiers->free = std::max(soldiers->free - count, 0);
    }
    reFreshDefInfo();
}

void TroopsController::dropBattle(const ValueDict* chosen)
{
    std::erase_if(savedBattles,
                  [chosen](const SavedBattle& saved) { return saved.chosen.getObject() == chosen; });
}

void TroopsController::confirmBattle(const ValueDict* chosen)
{
    for (SavedBattle& saved : savedBattles)
        if (saved.chosen.getObject() == chosen)
            saved.isOnWay = true;
}

/** A push that the game has missed in the background would otherwise be made up for by the next march's. */
void TroopsController::forgetConfirmedBattles()
{
    // The new free counts already lack these soldiers, so retSaveBattle would subtract them a
    // second time. Choices not yet confirmed stay in the queue.
    std::erase_if(savedBattles, [](const SavedBattle& saved) { return saved.isOnWay; });
}

void TroopsController::reFreshDefInfo()
{
    auto& places = GeneralManager::getInstance()->m_generalPositions;
    for (const auto& [slot, uid] : generalsToSend)
    {
        const auto place = std::ranges::find(places, uid, [](const auto& entry) { return entry.second; });
        if (place != places.end())
            place->second.clear();
    }
}

// Limits

int TroopsController::getMarchSize(int ofDrillGround)
{
    // A base of 50, a ground of 1000, 150 extra places and a growth of 100 per cent give (1050 +
    // 150) * 2 = 2400. The growth applies to the extra places too, and a fraction is cut off.
    const auto places = static_cast<float>(FunBuildController::getInstance()->m_marchBase + ofDrillGround);
    return static_cast<int>((places + CCCommonUtils::getEffectValueByNum(EffectId::marchPlaces)) *
                            (CCCommonUtils::getEffectValueByNum(EffectId::marchGrowth) / 100 + 1));
}

int TroopsController::getMaxSoilder()
{
    FunBuildController* city = FunBuildController::getInstance();
    const FunBuildInfo* best =
        city->getFunbuildById_2(city->getMaxLvBuildByType(FunBuildController::drillGround));
    return getMarchSize(best ? best->para1 : 0);
}

int TroopsController::getCurCanLoadNums()
{
    return getMarchSize(getTroopsOfDrillGround(GlobalData::shared()->troopEditKey));
}

int TroopsController::getMaxSendTime()
{
    const FunBuildInfo* castle =
        FunBuildController::getInstance()->getFunbuildById_2(FunBuildController::mainCityKey);
    return castle ? castle->para2 : 0;
}
