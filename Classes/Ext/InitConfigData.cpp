/*
 * Takes the tuning values out of the server's log-in data and spreads them over GlobalData, the
 * controllers and UserDefaults. initConfigData() fetches the "dataConfig" dictionary once and
 * passes it to static readers, roughly one per topic; some of them also get the outer data, where
 * further values lie. The readers keep no state of their own and write straight into shared
 * objects, which later log-in steps then read. Results of findGroup() and getDict() may be null,
 * while those of dict() are read without a check.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/NumberLists.h"
#include "Ext/ScalarIn.h"
#include "Ext/VersionSwitch.h"
#include "controller/AchievementController.h"
#include "controller/ActivityController.h"
#include "controller/ChatController.h"
#include "controller/DailyActiveController.h"
#include "controller/EquipmentController.h"
#include "controller/FunBuildController.h"
#include "controller/LotteryController.h"
#include "controller/LuaController.h"
#include "controller/MailController.h"
#include "controller/PortActController.h"
#include "controller/RepayController.h"
#include "controller/TroopsController.h"
#include "controller/UploadImageController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"

// The server tunes the game through groups of values "k1", "k2" ... A group that is read as a whole sets all
// its targets, an absent value giving 0; whatever else is absent leaves its target as it was.

/** Null when the server did not send the group. One of a wrong kind counts as empty. */
static ValueDict* findGroup(const ValueDict* config, const char* name)
{
    // The has() test comes first because a group that was not sent must be told apart from an
    // empty one: null lets readLevels() choose its own limits, an empty group gives zeros.
    return config->has(name) ? config->dict(name) : nullptr;
}

/** "k1" and the following into the elements. */
template <class Number, size_t count>
static void takeRow(const ValueDict* group, Number (&numbers)[count])
{
    // The length of the target array decides how many keys are read: an int[6] takes k1 to k6.
    // Making an array longer therefore asks for more values, and those the server does not send
    // become 0.
    for (size_t i = 0; i < count; ++i)
    {
        const std::string key = "k" + std::to_string(i + 1);
        if constexpr (std::is_integral_v<Number>)
            numbers[i] = group->getInt(key);
        else
            numbers[i] = static_cast<Number>(group->getDouble(key));
    }
}

/** Calls with each number from 1 for which there is a "k" key, up to the first gap. */
template <class Take>
static void takeWhilePresent(const ValueDict* group, Take take)
{
    // The look-up is itself the loop condition, so a null for the next key ends it: with k1, k2
    // and k4 sent, take runs for 1 and 2, and k4 is not reached.
    for (int i = 1; const auto* value = group->get("k" + std::to_string(i)); ++i)
        take(i, textIn(value));
}

// Takes over the group under the server's own key names, gaps included, unlike takeWhilePresent().
// Keys already in the map that are not in the group stay as they are.
static void takeFactors(const ValueDict* group, std::map<std::string, float>& factors)
{
    for (const ValueDict::Entry& entry : *group)
        factors[entry.key] = static_cast<float>(group->getDouble(entry.key));
}

static void readTerritory(const ValueDict* data, const ValueDict* config)
{
    GlobalData* global = GlobalData::shared();
    auto* world = WorldController::getInstance();
    if (const ValueDict* tiles = findGroup(config, "wl_res_tile"))
        for (const char* key : {"k1", "k2", "k3", "k4", "k5", "k6", "k7", "k8"})
            world->resTileSettings[key] = tiles->getInt(key);

    const ValueDict* territory = config->dict("alliance_territory");
    world->territoryPrice = territory->getInt("k3");
    world->towerRange = territory->getInt("k11");
    // The variable is turned to the second group here, so the same key k3 that gave territoryPrice
    // above now gives bannerPrice.
    territory = config->dict("alliance_territory1");
    world->bannerPrice = territory->getInt("k3");
    global->territoryResourceTileOn = territory->getInt("k9");

    // These four stand directly in data, not in dataConfig, which is why the function needs both
    // dictionaries.
    global->territoryPositiveEffect = data->getInt("territory_positive_effect");
    global->territoryNegativeEffect = data->getInt("territory_negative_effect");
    global->territoryStorage = data->getInt("storage");
    global->territoryStorageTotal = data->getInt("storageTotal");
}

static void readAlliance(const ValueDict* config)
{
    GlobalData* global = GlobalData::shared();
    if (const ValueDict* costs = config->getDict("alliance_cost"))
    {
        int* cost = global->allianceCosts;
        // k4 is left out and the elements close up behind it: k1 to k3 fill 0 to 2, k5 goes to
        // element 3 and k8 to element 6. The array must have room for seven, as the moving pointer
        // checks nothing.
        for (const char* key : {"k1", "k2", "k3", "k5", "k6", "k7", "k8"})
            *cost++ = costs->getInt(key);
    }
    if (const ValueDict* science = config->getDict("alliance_science"))
        takeRow(science, global->allianceScience);
    if (const ValueDict* gift = config->getDict("alliance_gift"))
    {
        // The numbering is shifted here: k2 is element 0 and k3 element 1, so takeRow(), which
        // starts at k1, would not fit.
        global->allianceGiftLimits[0] = gift->getInt("k2");
        global->allianceGiftLimits[1] = gift->getInt("k3");
    }
    if (const ValueDict* weights = config->getDict("resources_weight"))
        takeRow(weights, global->resourceWeights);
    if (const ValueDict* rally = config->getDict("world_rally"))
        takeRow(rally, global->rallyTimes);
    takeRow(config->dict("world_alliancewar"), global->allianceWarTimes);
    global->inviteCost = config->dict("invite_cost")->getInt("k1");
}

static void readWorld(const ValueDict* config)
{
    GlobalData* global = GlobalData::shared();
    WorldConfig& world = global->worldConfig;
    config->read("ckf_world_row", world.crossServerWorldRows);
    config->read("monster_count", world.staminaMax);
    // Both numbers are needed together. A text with a single number, or none, leaves the two
    // intervals as they were instead of changing one of them.
    if (const std::vector<int> interval = numbersOf(config->getText("monster_interval"));
        interval.size() >= 2)
    {
        world.staminaIntervalBase = interval[0];
        world.staminaInterval = interval[1];
    }
    config->read("monster_decr", world.monsterStaminaCost);
    config->read("boss_decr", world.bossStaminaCost);
    config->read("boss_max_member", world.bossMaxMember);
    if (const ValueDict* times = config->getDict("worldmap_time"))
        for (const char* key : {"k1", "k2", "k3", "k4"})
            world.monsterTimes.push_back(times->getInt(key));
    if (const ValueDict* relics = config->getDict("worldmap_map"))
        for (const char* key : {"k1", "k2", "k3", "k4"})
            world.relicMap.push_back(relics->getInt(key));
    if (const ValueDict* factors = config->getDict("world_marchtime"))
        takeRow(factors, world.marchTimeFactors);
    const ValueDict* march = config->getDict("march");
    // Two different fallbacks: without the group maxSelected becomes 1, but a group without k1
    // gives 0 through getInt().
    TroopsController::getInstance()->maxSelected = march ? march->getInt("k1") : 1;
    if (const ValueDict* fire = config->getDict("world_fire2"))
        takeRow(fire, world.cityFireValues);
    if (const ValueDict* fire = config->getDict("world_fire1"))
        takeRow(fire, world.cityFireTimes);
    config->read("resKey", world.freshmanAreaKey);
    // Unlike the values taken with read() above, an absent cityDefInterval becomes 0 here.
    global->cityDefInterval = config->getInt("cityDefInterval");
}

// The first six values keep what they had when their key is absent, but k7 goes through getInt()
// and falls back to 0. Without the group nothing changes, k7 included.
static void readAccount(const ValueDict* config)
{
    const ValueDict* group = config->getDict("account");
    if (!group)
        return;
    AccountConfig& account = GlobalData::shared()->accountConfig;
    group->read("k1", account.k1);
    group->read("k2", account.k2);
    group->read("k3", account.k3);
    group->read("k4", account.k4);
    group->read("k5", account.k5);
    group->read("k6", account.k6);
    account.k7 = group->getInt("k7");
}

static void readBuildings(const ValueDict* config)
{
    const ValueDict* base = config->dict("building_base");
    auto* buildings = FunBuildController::getInstance();
    buildings->m_showOutPutPercent = base->getInt("k1");
    buildings->m_trainBase = base->getInt("k2");
    buildings->m_ironOpenLv = base->getInt("k3");
    buildings->m_stoneOpenLv = base->getInt("k4");
    buildings->m_marchBase = base->getInt("k5");
    buildings->m_buttonRingTime = base->getInt("k6");
    buildings->m_boostPercent = base->getInt("k7");
    buildings->m_rentTime = base->getInt("k8");
    buildings->m_rentGold = base->getInt("k9");
}

static void readHeroes(const ValueDict* config)
{
    GeneralConfig& heroes = GlobalData::shared()->generalConfig;
    takeRow(config->dict("hero"), heroes.soulExchangeNeed);
    if (const ValueDict* portrait = findGroup(config, "hero_yutao"))
    {
        heroes.customPicSwitch = portrait->getInt("k9");
        heroes.customPicValue = static_cast<float>(portrait->getDouble("k8"));
    }
    EquipmentController::getInstance()->retInitConf(config->dict("equip"));
    takeRow(config->dict("hero_up"), heroes.heroUpValues);
    const ValueDict* formations = config->dict("fight_number");
    // The key names just serve to reach the texts. A text of "10|3" sets formationOpenByLevel[10]
    // to 3; one with fewer than two numbers is skipped, numbers after the second are ignored, and
    // of two texts with the same first number the later one wins.
    for (const ValueDict::Entry& entry : *formations)
        if (const std::vector<int> open = numbersOf(formations->getText(entry.key), "|"); open.size() >= 2)
            heroes.formationOpenByLevel[open[0]] = open[1];
    heroes.generalPositions = config->dict("hero_number")->getInt("k2");
    heroes.singleRndGenFreeMax = config->dict("flush_hero")->getInt("k3");
}

static void readAbilities(const ValueDict* config)
{
    GeneralConfig& heroes = GlobalData::shared()->generalConfig;
    // takeRow() needs an array whose length it can see, so the values pass through this one. The
    // ids count from 0 while the keys count from 1: k1 goes to id 0, k6 to id 5.
    int slots[6];
    takeRow(config->dict("hero_ability"), slots);
    for (int i = 0; i < 6; ++i)
        heroes.abilityCapById[i] = slots[i];
    // Turns the table round: the number of the key becomes the value. With k1 "5" and k2 "20",
    // abilityOpenByLevel[5] is 1 and abilityOpenByLevel[20] is 2. If two keys name the same level,
    // the higher count stays.
    takeWhilePresent(config->dict("ability_lv"), [&](int count, const std::string& level)
                     { heroes.abilityOpenByLevel[wholeOf(level)] = count; });
}

static void readPrices(const ValueDict* config)
{
    GlobalData* global = GlobalData::shared();
    // The key is put together again because takeWhilePresent() passes just the number. The factors
    // of cd_gold thus end at the first gap, while the resource groups below take whatever keys
    // they hold.
    takeWhilePresent(
        config->dict("cd_gold"), [&](int i, const std::string& factor)
        { global->goldTimeFactors["k" + std::to_string(i)] = static_cast<float>(realOf(factor)); });
    // The index picks the table: 0 is resource_cost, 1 to 3 are resource_num1 to resource_num3.
    // Whoever looks up a factor has to use the same numbering.
    takeFactors(config->dict("resource_cost"), global->goldResourceFactors[0]);
    takeFactors(config->dict("resource_num1"), global->goldResourceFactors[1]);
    takeFactors(config->dict("resource_num2"), global->goldResourceFactors[2]);
    takeFactors(config->dict("resource_num3"), global->goldResourceFactors[3]);
    global->abilityResetCost = config->dict("ability_cost")->getInt("k3");
}

static void readLevels(const ValueDict* config)
{
    GlobalData* global = GlobalData::shared();
    // Stands in for a limit when the server sends no player_max, so that levels are in practice
    // not capped. If the group is there but lacks a key, that limit is 0 and not this value.
    constexpr int endless = 99999;
    const ValueDict* most = findGroup(config, "player_max");
    global->maxPlayerLevel = most ? most->getInt("k1") : endless;
    global->maxGeneralLevel = most ? most->getInt("k2") : endless;
    global->maxBuildingLevel = most ? most->getInt("k3") : endless;
    config->read("shield_base_2", global->beginnerShieldLevel);
}

static void readChatSwitches(const ValueDict* config)
{
    const ValueDict* group = findGroup(config, "chat_switch");
    if (!group)
        return;
    auto* mails = MailController::getInstance();
    if (group->read("k1", ChatServiceGlintbox::m_autoTranslateWithGoogle))
        LOG_HERE("chat_switch K1: %d", ChatServiceGlintbox::m_autoTranslateWithGoogle);
    std::string text;
    if (group->read("k3", text))
    {
        LOG_HERE("chat_switch K3: %s", text.c_str());
        // This platform never got the new list, whatever the server says.
        if (!CCCommonUtils::splitString(text, "|").empty())
        {
            // The same flag is kept in MailController and in ChatServiceGlintbox, and both are set
            // together so that they agree. What the parts of the text say does not matter, one
            // part is enough to get here.
            LOG_HERE("android switch:%s", "0");
            mails->setIsNewMailListEnable(false);
            ChatServiceGlintbox::setIsNewMailListEnable(false);
        }
    }
    if (group->read("k6", text))
    {
        LOG_HERE("chat_switch k6: %s", text.c_str());
        const auto versions = CCCommonUtils::splitString(text, "|");
        if (!versions.empty())
        {
            const bool isOn = isOnForThisVersion(versions[0]);
            LOG_HERE("mailUI android switch:%s isOn :%d", versions[0].c_str(), isOn);
            ChatServiceGlintbox::setMailNewUIEnable(isOn);
            mails->setIsNewMailUIEnable(isOn);
        }
    }
}

static void readFunctionOn(const ValueDict* config)
{
    GlobalData* global = GlobalData::shared();
    const ValueDict* on = findGroup(config, "function_on");
    // A missing group switches the native chat off, while the switches further down stay as they
    // were because of the early return.
    global->android_native_chat = on ? on->getInt("k2") : 0;
    // Any number other than 0 counts as on. getGameDataAfterInit() later uses this flag to choose
    // between fetching new messages and the list of chat rooms, so it has to be set by then.
    ChatServiceGlintbox::enableNativeChat = global->android_native_chat != 0;
    if (!on)
        return;
    auto* lottery = LotteryController::shared();
    lottery->setOpenFlag(on->getInt("k3"));
    PortActController::getInstance()->m_cargoOpen = on->getBool("k4");
    global->settingsSwitch1 = on->getBool("k5");
    lottery->setOpenFlag2(on->getInt("k6"));
    lottery->setOpenFlag2_ko(on->getInt("k8"));
    AchievementController::getInstance()->setOpenFlag(on->getInt("k9"));
    global->settingsSwitch2 = on->getBool("k11");
    LOG_INFO("GlobalData::shared()->android_native_chat %d,%d", global->android_native_chat,
             lottery->getOpenFlag());
}

static void readFunctionOn2(const ValueDict* config)
{
    const ValueDict* on = findGroup(config, "function_on2");
    if (!on)
    {
        // Three cases: no group switches the native mail off, a group without k6 leaves it as it
        // was, and a group with k6 decides by whether the number is 0.
        ChatServiceGlintbox::enableNativeMail = false;
        return;
    }
    LOG_INFO("dataConfig->objectForKey(function_on2");
    if (on->has("k6"))
    {
        LOG_INFO("function_on2->objectForKey k6");
        ChatServiceGlintbox::enableNativeMail = on->getInt("k6") != 0;
        LOG_INFO("ChatServiceGlintbox::enableNativeMail %d", ChatServiceGlintbox::enableNativeMail);
    }
    if (on->has("k10"))
        UploadImageController::shared()->setUploadImageFlag(on->getInt("k10"));
    ChatController::getInstance()->setIsNoticeOpen(on->getBool("k4"));
}

static void readFunctionOn3(const ValueDict* config)
{
    GlobalData* global = GlobalData::shared();
    // Cleared before the group is looked up, so that the switch does not stay on from an earlier
    // log-in when the server sends no function_on3.
    global->taiwanFlagSwitch = false;
    const ValueDict* on = findGroup(config, "function_on3");
    if (!on)
        return;
    UserDefaults::shared()->setText("connectHKServer", on->getText("k9"));
    if (on->has("k3"))
        DailyActiveController::shared()->setDailyActiveOpenFlag(on->getInt("k3"));
    global->taiwanFlagSwitch = on->getBool("k4");
    if (on->has("k5"))
    {
        LOG_HERE("function_on3 K5:%d", on->getInt("k5"));
        // Just the number 1 enables the chat rooms; 2 would count as off. getGameDataAfterInit()
        // asks for this flag when the native chat is off.
        MailController::getInstance()->setChatRoomEnable(on->getInt("k5") == 1);
    }
    if (on->has("k6"))
        LOG_HERE("%d", on->getInt("k6"));
    global->territoryTowerOn = on->getInt("k7");
    global->cityBuildSwitch = on->getBool("k10");
    global->troopSwitch = on->getInt("k11");
    global->anniversarySwitch = on->getBool("k12");
}

// Two habits side by side: k1 and k9 fall back to off or 0 when their key is missing, whereas k3,
// k4 and k7 keep their earlier values.
static void readFunctionOn4(const ValueDict* config)
{
    const ValueDict* on = findGroup(config, "function_on4");
    if (!on)
        return;
    GlobalData* global = GlobalData::shared();
    global->inviteSwitchOn = on->getBool("k1");
    on->read("k3", global->anniversaryValue);
    on->read("k4", global->inviteMethodText);
    on->read("k7", global->shakeGuideValue);
    global->territoryBannerOn = on->getInt("k9");
}

static void readFunctionOn5(const ValueDict* config)
{
    GlobalData* global = GlobalData::shared();
    // Zero is the value for a missing group as well as for a group without k4, since read() below
    // writes nothing in that case.
    global->chinaFlagSwitch = 0;
    const ValueDict* on = findGroup(config, "function_on5");
    if (!on)
        return;
    on->read("k1", global->allianceShakeSwitch);
    on->read("k2", global->pictureUploadSwitch);
    on->read("k3", global->asyncSceneLoading);
    on->read("k4", global->chinaFlagSwitch);
    auto* defaults = UserDefaults::shared();
    std::string text;
    if (on->read("k5", text))
        defaults->setText("forbiddenDevice", text);
    if (on->read("k6", text))
        defaults->setText("deviceServer", text);
    global->equipFinishText = on->getText("k7", "0");
    // k11 is judged and saved whether or not it was sent; k10 further down sets hdServerSwitch in
    // memory and is skipped when absent.
    defaults->setInt("SERVER_SWITCH_HD", CCCommonUtils::checkVersion(on->getText("k11")));
    // Comes after the last write to the defaults in this function, and so also covers
    // connectHKServer, which readFunctionOn3() may have set before.
    defaults->flush();
    if (on->read("k10", text))
        global->hdServerSwitch = CCCommonUtils::checkVersion(text);
}

static void readOtherSwitches(const ValueDict* config)
{
    GlobalData* global = GlobalData::shared();
    if (const ValueDict* on = findGroup(config, "function_on10"); on && on->has("k9"))
        global->titansOn = on->getInt("k9") == 1;
    const ValueDict* glass = config->dict("dragonglass_control");
    // The comparison is one of texts: with k2 "1" the text of k1 is used, with anything else, or
    // nothing, it is "0".
    global->generalsText = glass->getText("k2") == "1" ? glass->getText("k1") : "0";
    config->dict("shake")->read("k7", global->shakeGuideText);
    if (const ValueDict* notice = findGroup(config, "notice"))
    {
        auto* chat = ChatController::getInstance();
        chat->setNoticeShowTime(serverTimeIn(notice, "k1"));
        chat->setNoticeCharMax(notice->getInt("k2"));
        chat->setNoticePrice(notice->getInt("k3"));
    }
}

static void readPortEvent(const ValueDict* data, const ValueDict* config)
{
    auto* port = PortActController::getInstance();
    port->parseTimeDiv(config->dict("online_reward"));
    const ValueDict* cargo = data->dict("cargo");
    // The test keeps m_cargoTime from being overwritten when no reward time was sent; read() below
    // does the same for the text by itself.
    if (cargo->has("rewardTime"))
        port->m_cargoTime = serverTimeIn(cargo, "rewardTime");
    cargo->read("rewardInfo", port->m_cargoInfo);
}

/** The war between kingdoms and the battle of the dragons. */
static void readWars(const ValueDict* config)
{
    auto* events = ActivityController::getInstance();
    if (const ValueDict* fire = findGroup(config, "wb_fire"))
        GlobalData::shared()->cityFireConfig = fire->getInt("k1");
    if (const ValueDict* entry = findGroup(config, "wb_condition"))
    {
        events->m_ckfEnterLevel = entry->getInt("k1");
        events->m_ckfEnterItem = entry->getInt("k2");
        events->m_ckfEnterItemNum = entry->getInt("k3");
    }
    if (const ValueDict* info = findGroup(config, "wb_info"))
    {
        // Others divide by these.
        events->m_ckfTimeFactor = std::max(1, info->getInt("k7"));
        events->m_ckfStageHours = info->getInt("k6");
        events->m_ckfHealDivisor = std::max(1, info->getInt("k9"));
        // An absent k10 reads as 0 and becomes 1, as does a negative one, so the exponent ends up
        // positive: 0.5 stays 0.5, -2 gives 1.
        const auto exponent = static_cast<float>(info->getDouble("k10"));
        events->m_ckfHealExponent = exponent > 0 ? exponent : 1;
        events->m_ckfWinMarkNum = info->getInt("k11");
    }
    // Emptied first, so that scores from an earlier log-in that the server no longer sends are
    // gone; with an empty wb_score the map ends up empty.
    events->m_ckfScoreTexts.clear();
    const ValueDict* scores = config->dict("wb_score");
    for (const ValueDict::Entry& entry : *scores)
        events->m_ckfScoreTexts[entry.key] = scores->getText(entry.key);
    if (const ValueDict* timing = findGroup(config, "wb_timing"))
    {
        events->m_ckfRemindBefore = timing->getInt("k1");
        events->m_ckfRemindPeriod = timing->getInt("k2");
    }
    if (const ValueDict* battle = findGroup(config, "wa_switch"))
    {
        events->m_dragonBattleOpen = battle->getInt("k1");
        events->m_dragonBattleVersion = battle->getText("k2");
    }
}

// Step 9 of the log-in, run before the player is read in step 10. data is the whole answer of the
// server, config the part with the tuning groups; cargo, lottery, chatShield, exchange_gift and
// repayinfo are looked up in data itself.
void InitData::initConfigData(ValueDict* data)
{
    ValueDict* config = data->dict("dataConfig");
    GlobalData* global = GlobalData::shared();
    auto* events = ActivityController::getInstance();

    readAccount(config);
    events->initViewConfig(findGroup(config, "pop_rate"));
    readTerritory(data, config);
    readAlliance(config);
    global->facebookGiftValue = config->dict("facebook_gift")->getInt("k7");
    if (const ValueDict* mine = config->getDict("goldmine_fb"))
        takeRow(mine, global->goldMineValues);
    readWorld(config);
    readBuildings(config);
    takeRow(config->dict("mail"), global->mailBoxLimits);
    readHeroes(config);
    readPrices(config);
    global->lordInfo.energyMax = config->dict("physical")->getInt("k1");
    takeRow(config->dict("physical_bug"), global->userLvAboutInfo.physicalValues);
    global->userLvAboutInfo.rankingLevel = config->dict("ranking")->getInt("k3");
    if (const ValueDict* server = config->getDict("serverConfig"))
        ChatController::getInstance()->m_chatInterval = server->getInt("chat_interval");
    events->parseActConfig(config->dict("activityconfig"));
    events->parseActConfig2(config->dict("activityconfig2"));
    readAbilities(config);
    readPortEvent(data, config);
    readLevels(config);
    readChatSwitches(config);
    readFunctionOn(config);
    readFunctionOn2(config);
    readFunctionOn3(config);
    readFunctionOn4(config);
    readFunctionOn5(config);
    readOtherSwitches(config);
    LotteryController::shared()->parseLotteryData(data->dict("lottery"));
    LotteryController::shared()->parseLotteryData2(config);
    if (ValueArray* blocked = data->getArray("chatShield"))
        global->chatShieldInfo.parse(blocked);
    config->read("chatShieldMax", global->chatShieldInfo.shieldMax);
    if (ValueArray* gifts = data->getArray("exchange_gift"))
        LuaController::getInstance()->initExchangeGiftInfo(gifts);
    RepayController::getInstance()->initRepayInfo(findGroup(data, "repayinfo"));
    readWars(config);
}
