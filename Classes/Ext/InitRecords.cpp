/*
 * Spreads the log-in data over GlobalData and the controllers, with methods that take a section or
 * a few from the same ValueDict. Much of it can run again in a session already in play: what the
 * server no longer lists is zeroed or removed, while local choices and objects that pages hold are
 * kept. For many sections an absent list means no news and leaves the old state alone. Old entries
 * are cleared before new ones are read, and listeners are told last. initAppLibHelper relies on
 * the buildings that initBuilding reads.
 */
#include "AppLibHelper.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "controller/ActivityController.h"
#include "controller/DragonBuildingController.h"
#include "controller/DragonController.h"
#include "controller/EnemyInfoController.h"
#include "controller/EquipmentController.h"
#include "controller/FreeBuffController.h"
#include "controller/FunBuildController.h"
#include "controller/GCMRewardController.h"
#include "controller/GeneralManager.h"
#include "controller/GoldExchangeController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PhasedQuestController.h"
#include "controller/PortActController.h"
#include "controller/QuestController.h"
#include "controller/QueueController.h"
#include "controller/ScienceController.h"
#include "controller/SocialController.h"
#include "controller/TalentController.h"
#include "controller/TimeUpMarchProcesser.h"
#include "controller/ToolController.h"
#include "controller/TroopsController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "model/ArmyInfo.h"
#include "model/GeneralInfo.h"
#include "model/GeneralSkillInfo.h"
#include "model/GlobalData.h"
#include "model/MailInfo.h"
#include "model/MonthCardInfo.h"
#include "model/PushSettingInfo.h"
#include "model/QueueInfo.h"
#include "model/ServerTime.h"
#include "model/StoredMails.h"
#include "model/TimeStamp.h"
#include "model/TrainInfo.h"
#include "model/TreatInfo.h"
#include "model/stateEffect.h"

#include <algorithm>
#include <climits>
#include <set>

/** What a list of the log-in data names. What it lacks has gone, or counts none. */
static std::set<std::string> namedIn(const ValueDict* data, const char* key, const char* member)
{
    // The set alone can't tell an absent list from an empty one, so readTroops asks getArray
    // separately before it zeroes anything.
    std::set<std::string> names;
    for (const ValueDict* record : data->records(key))
        names.insert(record->getText(member));
    return names;
}

/** The free speed-ups: while one of these states lasts, short work ends for nothing. */
static bool isFreeBuff(int state)
{
    // Both ends count, so six states match. initEffectState and initStatus share this test and
    // must agree on the range.
    return state >= 503000 && state <= 503005;
}

// The clock, effects and states

void InitData::initTime(ValueDict* data)
{
    // The server has the two the wrong way round.
    GlobalData::shared()->setWorldTime(data->getInt("db_timezone_offset"), data->getInt("db_utc_timestamp"));
    // One below the largest int, so adding one to it doesn't overflow yet.
    GlobalData::shared()->timedEvents[0] = {standingTimeStamp, INT_MAX - 1};
}

void InitData::initEffect(ValueDict* data)
{
    // No section means no news, and the old effects stay. A section replaces them all, so an
    // effect it lacks is gone afterwards.
    if (!data->has("effect"))
        return;
    auto& values = GlobalData::shared()->effectValues;
    values.clear();
    // Entries that aren't scalars are skipped. The others pass through an int first, so the floats
    // hold whole numbers.
    for (const ValueDict::Entry& entry : *data->dict("effect"))
        if (const BoxedValue* value = entry.value->asScalar())
            values[wholeOf(entry.key)] = static_cast<float>(value->intValue());
}

void InitData::initTranslation(ValueDict* data)
{
    data->read("translation", GlobalData::shared()->chatTranslateOn);
    GlobalData::shared()->mailTranslateOn = data->getBool("mail_translation");
}

void InitData::initGaid(ValueDict* data)
{
    data->read("gaid", GlobalData::shared()->gaid);
}

void InitData::initEffectState(ValueDict* data)
{
    // Without this section the protection and the end times stay as they were.
    const ValueDict* states = data->getDict("effectState");
    if (!states)
        return;
    GlobalData* global = GlobalData::shared();
    global->statusEndTimes.clear();
    // Reset before the loop, or a shield that has ended would keep its old end time.
    global->playerInfo.protectionEndTime = 0;
    // The ten shield states from 500000 to 500009 share one field, so if several are listed, the
    // highest number wins.
    for (int shield = 500000; shield < 500010; ++shield)
        states->read(std::to_string(shield), global->playerInfo.protectionEndTime);
    for (const ValueDict::Entry& entry : *states)
    {
        const int state = wholeOf(entry.key);
        // The end comes in milliseconds and is turned into the seconds left: an end of
        // 1700000090000 at server time 1700000000 gives 90. The state still gets its end time
        // below, like the others.
        if (isFreeBuff(state))
            FreeBuffController::getInstance()->m_freeBuffTime =
                states->getDouble(entry.key) / 1000 - serverTime();
        global->statusEndTimes[state] = worldTimeIn(states, entry.key);
    }
    ToolController::getInstance()->checkMaincityCustom();
}

void InitData::initStatus(ValueDict* data)
{
    // Without a list the effects stay. With one, even an empty one, they are built anew.
    if (!data->getArray("status"))
        return;
    GlobalData* global = GlobalData::shared();
    global->stateEffects.clear();
    for (const ValueDict* entry : data->records("status"))
    {
        const stateEffect effect{entry->getInt("effVal"), entry->getInt("effNum"), entry->getInt("stateId")};
        // Grouped by effNum, as several states may feed one effect: two entries with the same
        // effNum end up side by side in one list.
        global->stateEffects[effect.effNum].push_back(effect);
        // For these states effVal is also the free time itself. If several are listed, the last
        // one's value stays.
        if (isFreeBuff(effect.stateId))
            global->freeSpeedUpTime = effect.effVal;
    }
}

// The world

/** The city's place and what its walls went through. */
static void readCity(const ValueDict* world, double serverTime)
{
    GlobalData* global = GlobalData::shared();
    auto* controller = WorldController::getInstance();
    const int index = world->getInt("point");
    // Remembered because the city's index has to be turned into a point while no special map is
    // entered. Converted with another map's width, the same index would give another place.
    const MapType shownMap = controller->currentMapType;
    controller->enterMap(MapType::none);
    // Index 0 stands for no city, which is kept as the point (-1, -1).
    controller->selfCityPoint = index ? WorldController::getPointByIndex(index) : Point(-1, -1);
    // Must come before getTime below, so that the fire's base time is taken from the clock just
    // set.
    controller->resetTime(serverTime);
    global->cityDefenceValue = world->getInt("cityDefValue");
    global->cityFireEndTime = world->getDouble("ft");
    global->cityFireBaseTime = controller->getTime();
    global->lastCityDefTime = world->getDouble("lastCityDefTime");
    global->cityGridType = world->getInt("gridType");

    // Only in the middle of the map does a city stand on plain ground.
    if (global->cityGridType == 0 && !WorldController::isInCentreZone(controller->selfCityPoint))
        global->cityGridType = 2;
    // Outside the world view the map is left at none.
    if (controller->isInWorld) // perhaps on the battlefield, whose map has another width
        controller->enterMap(shownMap);
}

/** Troops may have come home while nobody listened. Of others' marches only an area tells. */
static void dropUnlistedMarches(const ValueDict* world)
{
    // The set moves into the test itself, which therefore refers to none of this function's
    // locals. An empty list drops all the player's own marches.
    TimeUpMarchProcesser::forgetMarches([told = namedIn(world, "m", "uuid")](const MarchInfo& march)
                                        { return march.isOwn() && !told.contains(march.uuid); });
}

void InitData::initWorld(ValueDict* data)
{
    // Done even when the data has no world section.
    TimeUpMarchProcesser::getInstance()->clear();
    auto* controller = WorldController::getInstance();
    if (data->has("world"))
    {
        // The steps below lean on readCity having set the controller's clock and the city's point
        // first.
        const ValueDict* world = data->dict("world");
        // The data may have come some time ago: the loading scene takes a frame for each step.
        readCity(world, serverTime() * 1000.0);
        auto* events = ActivityController::getInstance();
        events->m_ckfNeedLeave = world->getInt("ckfNeedLeave");
        events->m_ckfProtectTime = worldTimeIn(world, "ckfProtectTime");
        // Records whichever thread runs this method as the main one, so it must be called from the
        // thread the rest of the game treats as such.
        controller->mainThreadId = std::this_thread::get_id();
        // Marches that are gone are dropped first, then the listed ones are read in.
        dropUnlistedMarches(world);
        controller->initMarchInfo(world->getArray("m"), -1);
        world->read("stamina", controller->currentStamina);
        world->read("lastStaminaTime", controller->lastStaminaTime);
    }
    // Here absence is news, unlike in most sections: no treasure map in the data means the player
    // has none, so the old one is cleared.
    if (data->has("treasureMap"))
        controller->initTreasureInfo(data->getArray("treasureMap"));
    else
        controller->clearTreasureInfo();
}

void InitData::initEnemyInfo(ValueDict* data)
{
    // The same section that initWorld reads; the enemy data lies among the city's.
    ValueDict* world = data->dict("world");
    EnemyInfoController::getInstance()->initEnemyData(world);
    world->read("srcServerPointId", player().srcServerPointId);
}

void InitData::initWall(ValueDict* data)
{
    const ValueDict* wall = data->dict("wall");
    wall->read("autoType", TroopsController::getInstance()->autoType);
    // The defence is read only when it was sent, so an answer without it leaves the former one.
    if (wall->has("defense"))
        TroopsController::getInstance()->initDefenceData(wall->dict("defense"));
}

void InitData::initServerStopTime(ValueDict* data)
{
    if (!data->has("serverStoptime"))
        return;
    // Whole minutes, rounded towards zero: 150 seconds to go show as 2, and less than a minute
    // shows as 0. The hint itself gets the time as sent, not the converted one.
    const int minutes = (worldTimeIn(data, "serverStoptime") - worldTime()) / 60;
    CCCommonUtils::flySystemUpdateHint(data->getDouble("serverStoptime"), true,
                                       localText("105324", {CC_ITOA(minutes)}), FlyHintType{});
}

// The player

void InitData::initPray(ValueDict* data)
{
    // Without the section the former sacrifice data stays.
    if (data->has("pray"))
        GlobalData::shared()->sacrificeInfo.parse(data->dict("pray"));
}

void InitData::initLord(ValueDict* data)
{
    const ValueDict* lord = data->dict("lord");
    GlobalData* global = GlobalData::shared();
    auto* tools = ToolController::getInstance();
    global->generalConfig.singleRndGenFreeNum = lord->getInt("singleRndGenFreeNum");
    global->buyGeneralTimes = lord->getInt("buyGeneralTimes");
    WorldController::getInstance()->maxMonsterLevelKilled = lord->getInt("pveLevel");
    global->medalId = lord->getText("medal");
    // Zero means that no time was told, and the former one is kept.
    if (const int nextDay = worldTimeIn(lord, "nextDay"))
        tools->m_nextDayTime = nextDay;
    // Fields taken with read keep their value when the section lacks them; the plain assignments
    // around them overwrite theirs in any case.
    lord->read("exchange", tools->m_isExchange);
    global->lordInfo.lastAcceptEnergyTime = serverTimeIn(lord, "lastAcceptEnergyTime");
    lord->read("levelUp", global->levelUpRewardLevel);
    global->loginRewardInfo.loginAward = lord->getBool("loginAward");
    global->lordInfo.energy = lord->getInt("energy");
    // Kept as sent, whereas lastAcceptEnergyTime goes through serverTimeIn. Check the unit before
    // comparing the two.
    global->lordInfo.nextEnergyRecoverTime = lord->getDouble("nextEnergyRecoverTime");
    global->lordInfo.buyEnergyTimesDaily = lord->getInt("buyEnergyTimesDaily");
    lord->read("feedCount", global->lordInfo.feedCount);
}

void InitData::initPushSetting(ValueDict* data)
{
    auto& settings = GlobalData::shared()->pushSettings;
    for (ValueDict* entry : data->records("pushSetting"))
    {
        auto* setting = PushSettingInfo::create();
        setting->parse(entry);
        // There is one setting for each type. A known type is replaced in its place, which keeps
        // the order of the list, and a new one goes to the end. Types the data doesn't name stay
        // as they are.
        const auto former = std::find_if(settings.begin(), settings.end(),
                                         [=](const auto& one) { return one->type == setting->type; });
        if (former == settings.end())
            settings.emplace_back(setting);
        else
            *former = setting;
    }
}

void InitData::initResource(ValueDict* data)
{
    GlobalData::shared()->resourceInfo.setResourceData(data->dict("resource"));
}

void InitData::initMixInfo(ValueDict* data)
{
    GlobalData* global = GlobalData::shared();
    const ValueDict* mixed = data->dict("mixedInfo");
    global->ratePromptOn = mixed->getBool("scoreSwitch");
    // Seven applies when the data gives no number.
    global->activityPopupTimes = mixed->getInt("popupTimes", 7);
}

void InitData::initAssets(ValueDict* data)
{
    if (const ValueDict* assets = data->getDict("assets"))
        player().winPoint = assets->getInt("winPoint");
}

// Mails

void InitData::initMails(ValueDict* data)
{
    GlobalData* global = GlobalData::shared();
    auto* mails = MailController::getInstance();
    // Holds the old mails while the new ones are added. It keeps them alive until the method ends,
    // so keepStoredMails can still pick from them.
    std::map<std::string, CCSafeObject<MailInfo>> former;
    // Swapping with an empty map empties mailMap as well. An absent or empty list leaves the mails
    // in place, and former stays empty.
    if (const ValueArray* list = data->getArray("mails"); list && list->count() > 0)
        former.swap(global->mailMap);
    for (ValueDict* mail : data->records("mails"))
        mails->addMail(mail, false, false, 0.001f);
    // After the loop, so that the listed mails are already in the map when the old ones are
    // considered.
    keepStoredMails(former);

    const ValueDict* counts = data->dict("mailCount");
    MailCountObj& count = global->mailCount;
    // Ties each key of the data to its field. A new counter needs only a row here to be read by
    // the loop below.
    static constexpr struct
    {
        const char* key;
        int MailCountObj::*number;
    } numbers[] = {
        {"saveR", &MailCountObj::saveR},     {"perR", &MailCountObj::perR},
        {"sysR", &MailCountObj::sysR},       {"saveT", &MailCountObj::saveT},
        {"sysT", &MailCountObj::sysT},       {"perT", &MailCountObj::perT},
        {"upR", &MailCountObj::upR},         {"studioR", &MailCountObj::studioR},
        {"studioT", &MailCountObj::studioT}, {"fightR", &MailCountObj::fightR},
        {"fightT", &MailCountObj::fightT},   {"modR", &MailCountObj::modR},
        {"modT", &MailCountObj::modT},       {"total", &MailCountObj::total},
    };
    for (const auto& [key, number] : numbers)
        count.*number = counts->getInt(key);
    // Needs the counts from the loop above, or the chat would be given the old numbers.
    if (mails->getIsNewMailListEnable())
        ChatServiceGlintbox::setGlobalMailCount(count.saveR, count.studioR, count.fightR, count.modR);
    // Last, so that listeners find both the mails and the counts renewed.
    post(MailController::mailListChange);
}

// Buildings, queues and troops

void InitData::initQueue(ValueDict* data)
{
    // Those of the marches follow from the marches.
    if (const ValueArray* list = data->getArray("queue"))
    {
        // Keys are made by qidOf, since queueMap is keyed by the same id.
        std::set<int> listed;
        for (const ValueDict* queue : recordsOf(list))
            listed.insert(QueueController::qidOf(queue));
        // Queues that ended without this client knowing are missing from the list and go. Marches,
        // by type either march itself or anything above dragonBirth, are spared even when
        // unlisted.
        std::erase_if(GlobalData::shared()->queueMap,
                      [&](const auto& entry)
                      {
                          const int type = entry.second.type;
                          const bool isMarch = type == QueueInfo::march || type > QueueInfo::dragonBirth;
                          return !isMarch && !listed.contains(entry.first);
                      });
    }
    // Only after the removal, so that what is left over can't mix with what is read now.
    QueueController::getInstance()->initQueueData(data);
    QueueController::getInstance()->initLoginFinishQueues(data);
}

/** What the server doesn't know was never built, or has gone: the next tick clears its place. */
template <class StillWaits>
static void dropUnlisted(const ValueArray* list, std::map<int, FunBuildInfo>& buildings,
                         const StillWaits& stillWaits)
{
    // No list is no proof that a building has gone.
    if (!list)
        return;
    std::set<int> listed;
    for (const ValueDict* building : recordsOf(list))
        listed.insert(BuildingController::keyOf(building));
    for (auto& [key, building] : buildings)
    {
        // Three kinds are spared: entries without a building, those the server lists, and those
        // for which the caller still expects an answer. Dropping the last would undo a building
        // whose request is under way.
        if (building.itemId <= 0 || listed.contains(key) || stillWaits(building))
            continue;
        // The entry is marked, not erased, so the loop can go on and the tick still finds the
        // place it has to clear.
        building.level = 0;
        building.state = FunBuildInfo::constructionUnknown;
    }
}

void InitData::initBuilding(ValueDict* data)
{
    auto* city = FunBuildController::getInstance();
    // The listed buildings are read first; then those left over are judged.
    city->retDataFromServer(data);
    dropUnlisted(data->getArray("building"), GlobalData::shared()->buildingMap,
                 [=](const FunBuildInfo& building) {
                     // What the guide built is spared too, though the server may not list it.
                     return city->awaitsReply(building.itemId) ||
                            city->m_guideBuilt.contains(building.itemId);
                 });
}

void InitData::initDragonBuilding(ValueDict* data)
{
    auto* valley = DragonBuildingController::getInstance();
    // Same order as in initBuilding, but only a pending reply spares a building here.
    valley->retDataFromServer(data);
    dropUnlisted(data->getArray("dragonBuilding"), GlobalData::shared()->dragonBuildingMap,
                 [=](const FunBuildInfo& building) { return valley->awaitsReply(building.itemId); });
}

void InitData::initDragonsInfo(ValueDict* data)
{
    DragonController::getInstance()->setDragonDataFromServer(data);
}

void InitData::initAppLibHelper(ValueDict* /*data*/)
{
    // The level comes from the controller and not from the data, so the buildings must have been
    // read before.
    const int level = FunBuildController::getInstance()->getMainCityLv();
    AppLibHelper::triggerEventMainBuildingLevel(level);
    AppLibHelper::updatePlatformScore(level);
}

/** The level that unlocks a kind comes from the buildings, and outlives what the server says of the kind. */
static void readTroops(const ValueDict* data, const char* key, std::map<std::string, ArmyInfo>& troops,
                       bool areTraps)
{
    const std::set<std::string> told = namedIn(data, key, "id");
    // Zeroed and not erased, because the entry still carries its unlock level. Without a list
    // nothing is touched.
    if (data->getArray(key))
        for (auto& [id, kind] : troops)
            if (!told.contains(id))
                kind.free = kind.march = kind.train = kind.remain = kind.finishTime = 0;
    for (ValueDict* entry : data->records(key))
    {
        // An id not seen before gets a fresh entry here, so its unlock level is the one a new
        // ArmyInfo starts with.
        ArmyInfo& kind = troops[entry->getText("id")];
        const int unlockLevel = kind.unlockLevel;
        // Replaces the whole entry, which is why the unlock level is saved above and put back
        // below.
        kind = ArmyInfo(entry);
        if (areTraps)
            kind.isArmy = false;
        kind.unlockLevel = unlockLevel;
    }
}

void InitData::initArmy(ValueDict* data)
{
    readTroops(data, "army", GlobalData::shared()->armyMap, false);
    // After the counts have been renewed, and for the army only, not for the traps.
    TroopsController::getInstance()->forgetConfirmedBattles();
}

void InitData::initFort(ValueDict* data)
{
    readTroops(data, "fort", GlobalData::shared()->fortMap, true);
}

void InitData::initTreat(ValueDict* data)
{
    auto& wounded = GlobalData::shared()->treatMap;
    // A copy, taken before the map is cleared, as the choices in it are needed below.
    const auto before = wounded;
    if (data->getArray("hospital"))
        wounded.clear();
    for (ValueDict* entry : data->records("hospital"))
    {
        const std::string id = entry->getText("id");
        TreatInfo& kind = wounded[id] = TreatInfo(entry);
        // The player may be choosing whom to heal.
        if (const auto known = before.find(id); known != before.end())
            kind.toHeal = std::min(known->second.toHeal, kind.dead);
    }
}

void InitData::initTrain(ValueDict* data)
{
    auto& trainings = GlobalData::shared()->trainMap;
    // The game's own table makes the trainings; the server's entries only update them. Each run
    // makes new objects, so a pointer kept from an earlier run is no longer the one in the map.
    for (ValueDict* row : rowsOf("train"))
    {
        auto* training = new TrainInfo(row);
        trainings[training->id] = training;
        // Gives up the reference that came with new. The map's own hold keeps the object, so this
        // must follow the assignment.
        training->release();
    }
    for (ValueDict* entry : data->records("train"))
    {
        const auto found = trainings.find(entry->getText("trainId"));
        // A training that the table doesn't have is ignored.
        if (found != trainings.end())
            found->second->updateTrainInfo(entry);
    }
}

// Heroes, research and things

/** In place, as an open page holds its skill. A level whose reply was lost has cost its runestone. */
static void renewSkills(GeneralInfo& hero, const ValueDict* data)
{
    const ValueArray* levels = data->getArray("ability");
    // Without levels the skills stay as they are, which differs from an empty list: that one sets
    // them all to 0.
    if (!levels)
        return;
    for (auto& [treeId, skills] : hero.trees)
    {
        // The entry of this tree, with skill ids as keys and levels as values. A tree that isn't
        // listed has nothing learnt.
        const ValueDict* learnt = nullptr;
        for (const ValueDict* entry : recordsOf(levels))
            if (entry->getText("id") == treeId)
                learnt = entry;
        for (auto& [skillId, skill] : skills)
            skill->level = learnt ? learnt->getInt(skillId) : 0;
    }
}

void InitData::initGeneral(ValueDict* data)
{
    const ValueArray* heroes = data->getArray("userGenerals");
    auto& owned = GlobalData::shared()->generalMap;
    if (!heroes || heroes->count() == 0)
        return;
    auto* manager = GeneralManager::getInstance();
    // Settled before the loop, since adding the first hero would make the map look like a renewal
    // to the second.
    const bool isRenewal = !owned.empty();
    // Cooldowns are wiped on the first load only, so a renewal doesn't cut short those that are
    // running.
    if (!isRenewal)
        manager->clearSkillCDs();
    for (ValueDict* hero : recordsOf(heroes))
    {
        const auto known = owned.find(hero->getText("uuid"));
        // The first load adds each hero. A renewal updates the known ones in place, passes over
        // unknown ones and keeps those the list lacks.
        if (!isRenewal)
            manager->addGeneral(hero);
        else if (known != owned.end())
        {
            known->second.updateGeneralData(hero);
            renewSkills(known->second, hero);
        }
    }
    ValueDict* first = CCCommonUtils::castDict(heroes->first());
    // The map can still be empty here, and then begin() must not be followed.
    if (first->has("skill") && !owned.empty())
        owned.begin()->second.parseCDTime(first);
    // Last, because the values depend on the heroes and skill levels just read.
    manager->resetGeneralSkillEffectValue();
}

void InitData::initAllianceSceice(ValueDict* data)
{
    ScienceController::getInstance()->initAllianceScienceData(data->getArray("allianceScience"));
}

void InitData::initScience(ValueDict* data)
{
    ScienceInfo& research = GlobalData::shared()->scienceInfo;
    // Runs even without a science section, and before the states, which are laid over what it sets
    // up.
    research.initSelf();
    if (data->has("science"))
        research.initScienceState(data->getArray("science"));
}

void InitData::initTalent(ValueDict* data)
{
    if (data->has("talent"))
        TalentController::getInstance()->initController(data);
}

void InitData::initEquip(ValueDict* data)
{
    if (data->has("equip"))
        EquipmentController::getInstance()->retInitData(data);
}

void InitData::initItems(ValueDict* data)
{
    auto* tools = ToolController::getInstance();
    if (data->has("items"))
    {
        // The list names its things by text while m_toolInfos has numbers for keys, hence
        // to_string in the comparison.
        const std::set<std::string> told = namedIn(data, "items", "itemId");
        // Things used up elsewhere are missing from the list. Their count goes to 0, but the entry
        // with its other data stays.
        for (auto& [id, tool] : tools->m_toolInfos)
            if (tool.getCNT() > 0 && !told.contains(std::to_string(id)))
                tool.setCNT(0);
        tools->initToolData(data);
    }
    if (data->has("store"))
        tools->initToolReward(data);
}

// Offers and events

void InitData::initBusinessMan(ValueDict* data)
{
    if (data->has("businessMan"))
        ToolController::getInstance()->initMerchanteInfo(data->getDict("businessMan"));
}

void InitData::initMonthLyCards(ValueDict* data)
{
    GlobalData* global = GlobalData::shared();
    global->nextDayTime = data->getDouble("tomorrow");
    // Emptied whether or not the data has a list, so without one no card is left.
    global->monthCards.clear();
    for (ValueDict* entry : data->records("monthLyCards"))
    {
        const std::string id = entry->getText("itemId");
        // Entries without an id are passed over, and of two with the same id the later one stays.
        if (!id.empty())
            global->monthCards.insert_or_assign(id, MonthCardInfo(entry));
    }
}

void InitData::initExchange(ValueDict* data)
{
    GlobalData* global = GlobalData::shared();
    auto& packs = global->goldExchangeItems;
    // The first load takes the packs whole and notes the time. After that only the bought marks
    // are taken from this data.
    if (packs.empty())
    {
        GoldExchangeController::takePacks(data->getArray("exchange"));
        global->goldExchangeRefreshTime = worldTime();
    }
    else // the answer to its purchase may be lost, and it isn't to be paid twice
    {
        for (ValueDict* entry : data->records("exchange"))
        {
            const auto pack = packs.find(entry->getText("id"));
            // The mark is only ever set here: a pack that the data calls unbought keeps the mark
            // it has.
            if (pack != packs.end() && entry->getBool("bought"))
                pack->second.bought = true;
        }
    }
    data->read("cur_limitbuy_gift_num", global->limitGiftCount);
}

void InitData::initActivity(ValueDict* data)
{
    auto* events = ActivityController::getInstance();
    events->updateCurrentEvent(data->dict("scoreAct"));
    events->paraseEventObj(data->getArray("activity"));
    SocialController::getInstance()->parse(data->dict("mine"));
    events->parseTrialInfo(data->dict("trialField"));
}

void InitData::initGCMReward(ValueDict* data)
{
    GCMRewardController::getInstance()->initGCMRewardData(data);
}

void InitData::initTask(ValueDict* data)
{
    auto* quests = QuestController::getInstance();
    // The two lists are judged apart, so an answer with only one of them leaves the quests of the
    // other.
    if (data->getArray("task"))
        quests->m_currentQuests.clear();
    if (data->getArray("ckfTask"))
        quests->m_ckfTasks.clear();
    quests->initQuest(data->getArray("task"));
    quests->initCKFTask(data->getArray("ckfTask"));
    data->read("taskCompleteNum", quests->m_taskCompleteNum);
    // After both kinds of quest are in, and before the notice that makes listeners look at them.
    PhasedQuestController::getInstance()->initPhaseQuest();
    quests->postQuestStateChangeNotification();
}

void InitData::initNewPlayerReward(ValueDict* data)
{
    // Without the section the sign-in rewards aren't touched.
    if (ValueDict* signIn = data->getDict("newSignIn"))
        PortActController::getInstance()->initNewPlayerDailyRwdData(signIn);
}

void InitData::initFBShare(ValueDict* data)
{
    // An entry replaces the former one of the same id. Those the data no longer names stay.
    for (ValueDict* entry : data->records("fbShare"))
        GlobalData::shared()->facebookShareConfigs[entry->getText("id")] = entry;
}
