/*
 * Books the server's reply to the use of an item and shows the player what it brought. retUseTool
 * leads the way: it ends the wait, updates the count, gives the hint, opens a chest or a queue,
 * then takes the times, values and possessions from itemEffectObj. The results go mainly to
 * GlobalData, and notices follow once the values they are about are stored. takeStatuses books
 * only the status part, without hint or count, and takeComposed books a composed item from the
 * local recipe.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/NumberLists.h"
#include "Net/command/ItemComposeCommand.h"
#include "controller/ArmyController.h"
#include "controller/FreeBuffController.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/ToolController.h"
#include "controller/TrainDragonController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "model/ServerTime.h"
#include "model/Shields.h"
#include "model/stateEffect.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/ShownCity.h"
#include "view/popup/TrainDragon/TrainDragonView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/items/ChestUseView.h"

#include <algorithm>

namespace
{
/** What a dragon eats stands among the resources, but using it brings the player none. */
bool isDragonFood(int itemId)
{
    // The ids come from three rows of the game's data, and a match in one of them is enough.
    for (const char* kind : {"feed_exp", "feed_force", "feed_energy"})
        if (std::ranges::count(numbersOf(CCCommonUtils::getPropById(kind, "ids"), ","), itemId) > 0)
            return true;
    return false;
}

bool isFreeBuff(int status)
{
    return status >= 503000 && status <= 503005;
}

/** Items that bring soldiers. */
bool isSoldierItem(int itemId)
{
    return itemId >= 200800 && itemId <= 200810;
}

/** Items that open a work queue. */
bool isQueueItem(int itemId)
{
    // The first id that counts is 200100, the last 200105.
    return itemId > 200099 && itemId <= 200105;
}

/** Items whose use shows by itself. */
bool isSilent(int itemId)
{
    // The id 0 belongs to a reply that names no item, so there is neither a name nor an icon to
    // show.
    return itemId == 0 || itemId == ItemId::firework || itemId == ItemId::colourfulFirework ||
           itemId == ItemId::wallRepair;
}

/** What a soldier item brought, with the power that it adds. */
std::string takeSoldiers(const ValueDict* effects)
{
    // More than a text is made here: the army's power grows too. It must run just once for each
    // reply.
    const std::string soldier = effects->getText("armyId");
    const std::string name = soldier.empty() ? "" : localText(CCCommonUtils::getPropById(soldier, "name"));
    if (effects->has("powerAdd"))
    {
        // powerAdd is a difference, unlike the totals in takePossessions: 1000 and an addition of
        // 50 make 1050, and a second call would make 1100.
        player().armyPower += effects->getDouble("powerAdd");
        post(ArmyController::collectSoldierAddPower);
    }
    return localText("7000071", {name}) + CC_ITOA(effects->getInt("armyNum"));
}

void takeEffectValues(const ValueArray* list)
{
    GlobalData* global = GlobalData::shared();
    for (const ValueDict* entry : recordsOf(list))
    {
        stateEffect effect;
        effect.effVal = entry->getInt("effVal");
        effect.effNum = entry->getInt("effNum");
        effect.stateId = entry->getInt("stateId");
        std::vector<stateEffect>& effects = global->stateEffects[effect.effNum];
        // A list holds one entry for each state. The former one is removed and the new one goes to
        // the end: states 1, 2 with a new value for 1 become 2, 1.
        const auto former = std::ranges::find(effects, effect.stateId, &stateEffect::stateId);
        if (former != effects.end())
            effects.erase(former);
        effects.push_back(effect);
        // For these states the value is also kept in a field of its own.
        if (isFreeBuff(effect.stateId))
            global->freeSpeedUpTime = effect.effVal;
    }
}

void takeVip(const ValueDict* vip)
{
    PlayerInfo& player = GlobalData::shared()->playerInfo;
    player.vipPoints = vip->getInt("score");
    player.vipEndTime = worldTimeIn(vip, "vipEndTime");
    player.nextDayVipPoints = vip->getInt("nextDayScore");
    player.loginDays = vip->getInt("loginDays");
    // This runs after the new points and times are set and before the notice, so listeners meet
    // the finished state.
    player.updateVipEffect(false);
    post("vip.refresh");
}

void takeIdleSoldiers(const std::string& soldier, const ValueDict* effects)
{
    auto& armies = GlobalData::shared()->armyMap;
    const auto army = armies.find(soldier);
    // Soldiers that the army map doesn't know are passed over, without a new entry or a notice.
    if (army == armies.end())
        return;
    army->second.free = std::max(0, effects->getInt("free"));
    post(ArmyController::troopsChange);
}

void takeCityDefence(const ToolInfo& tool, const ValueDict* effects)
{
    GlobalData* global = GlobalData::shared();
    global->cityDefenceValue = effects->getInt("cityDefValue");
    global->lastCityDefTime = effects->getDouble("lastCityDefTime");
    global->cityFireBaseTime = WorldController::getInstance()->getTime();
    CCCommonUtils::flyHintWithDefault(CCCommonUtils::getIcon(std::to_string(tool.itemId)), "",
                                      localText("104965"));
}

/** What the player has after the use, of all that items can change. */
void takePossessions(const ToolInfo& tool, const ValueDict* effects)
{
    // An entry that the reply leaves out changes nothing. Those that are there hold the new
    // amount, not the difference.
    if (effects->has("stamina"))
    {
        auto* world = WorldController::getInstance();
        world->currentStamina = effects->getInt("stamina");
        world->lastStaminaTime = effects->getDouble("lastStaminaTime");
        post(WorldController::staminaChange);
    }
    takeGold(effects, "remainGold");
    if (effects->has("remainCrystal"))
        UIComponent::getInstance()->updateLongJing(effects->getInt("remainCrystal"));
    if (const ValueDict* vip = effects->getDict("vip"))
        takeVip(vip);
    // The entry is read as text first, as a number alone couldn't tell a 0 that was sent from an
    // entry that is missing.
    if (const std::string prayers = effects->getText("freeFromItem"); !prayers.empty())
        GlobalData::shared()->sacrificeInfo.setPrayCountFromItem(effects->getInt("freeFromItem"));
    // Both are needed: armyId also comes with items that bring soldiers, where it only gives the
    // name for the hint.
    if (effects->has("armyId") && effects->has("free"))
        takeIdleSoldiers(effects->getText("armyId"), effects);
    if (effects->has("cityDefValue") && effects->has("lastCityDefTime"))
        takeCityDefence(tool, effects);
}
} // namespace

void ToolController::retUseTool(ValueDict* params, const std::string& dragonUuid)
{
    // This comes before the check for errors, so the wait ends with either kind of reply.
    GameController::getInstance()->removeWaitInterface();
    const int itemId = params->getInt("itemId");
    if (const std::string error = params->getText("errorCode"); !error.empty())
    {
        constexpr const char* usedUpElsewhere = "104967";
        CCCommonUtils::flyText(localText(error));
        // Who waits for the reply may go on, whatever the error.
        post(refreshToolData, error == usedUpElsewhere ? BoxedInt::create(itemId) : nullptr);
        return;
    }
    // The blank tool lets the steps below run without asking for an item each time.
    ToolInfo unnamed; // the reply of a lord's skill names no item
    ToolInfo& tool = itemId ? getToolInfoById(itemId) : unnamed;
    // Must be read before addTool changes it. The hint tells the difference: 10 before and 7 after
    // make 3 used.
    const int before = tool.getCNT();
    if (itemId && params->has("count"))
        addTool(itemId, params->getInt("count"), "");

    const CCSafeObject<ValueDict> effects = params->dict("itemEffectObj");
    // This is not only for show, as takeSoldiers adds the power of new soldiers on the way.
    showUsed(tool, before - tool.getCNT(), effects, !dragonUuid.empty());
    if (tool.type == ToolInfo::chest)
    {
        LOG_INFO("chest %d opened", itemId);
        if (ChestUseView* view = ChestUseView::create(params))
            PopupViewController::getInstance()->addPopupView(view, false, false);
    }
    if (isQueueItem(itemId) && effects->count() > 0)
        QueueController::getInstance()->openQueue(effects);

    takeStatusTimes(tool, effects);
    // Posted after takeStatusTimes, so that listeners find the new end already stored.
    if (tool.type == ToolInfo::status && effects->count() > 0)
        post(statusTimeChange, tool.type2);
    if (const ValueArray* values = effects->getArray("status"))
        takeEffectValues(values);
    takePossessions(tool, effects);
    // The general notice waits until all effects are booked; sent earlier, it would let views draw
    // old values.
    post(refreshToolData, itemId);
    post(TrainDragonController::useDragonTools);
}

void ToolController::takeStatuses(int itemId, const ValueDict* effects)
{
    // An unknown item gives a blank tool. The times are still booked, but nothing that depends on
    // the item's type.
    const auto known = m_toolInfos.find(itemId);
    takeStatusTimes(known != m_toolInfos.end() ? known->second : ToolInfo(), effects);
    if (const ValueArray* values = effects->getArray("status"))
        takeEffectValues(values);
}

void ToolController::showUsed(ToolInfo& tool, int count, const ValueDict* effects, bool onDragon)
{
    // Food given to a dragon gets no hint; its amount from para1 goes to the dragon's view
    // instead.
    if (tool.type == ToolInfo::resource && onDragon)
        return post(TrainDragonView::amountAdded, wholeOf(tool.para1));
    if (tool.type == ToolInfo::chest || isSilent(tool.itemId))
        return;
    std::string name = tool.getName();
    // Three of a kind read "name × 3"; for a single one the number is left out.
    if (count > 1)
        name += " × " + std::to_string(count);
    const std::string icon = CCCommonUtils::getIcon(std::to_string(tool.itemId));
    if (tool.type == ToolInfo::resource && !isDragonFood(tool.itemId))
        CCCommonUtils::flyHintWithDefault(icon, "", localText("104913", {name}));
    else
        CCCommonUtils::flyHintWithDefault(icon, localText("104908"),
                                          isSoldierItem(tool.itemId) ? takeSoldiers(effects)
                                                                     : localText("104909", {name}));
}

void ToolController::takeStatusTimes(const ToolInfo& tool, const ValueDict* effects)
{
    GlobalData* global = GlobalData::shared();
    // The replaced status keeps its entry with the end 0 and so counts as over. This comes before
    // the new times: if the reply names the same status again, it gets its new end below instead
    // of losing it.
    if (const auto replaced = global->statusEndTimes.find(effects->getInt("oldStatus"));
        effects->has("oldStatus") && replaced != global->statusEndTimes.end())
        replaced->second = 0;
    const ValueDict* times = effects->getDict("effectState");
    if (!times)
        return;
    for (const auto& [key, number, value] : *times)
    {
        const int status = wholeOf(key);
        const std::string time = times->getText(key);
        if (std::ranges::count(shieldStatuses, status) > 0)
        {
            global->playerInfo.protectionEndTime = realOf(time);
            if (shownMap())
                WorldController::reloadVisibleArea();
        }
        const int end = worldTimeIn(times, key);
        // The keys are status numbers, apart from startTime, which must not get an entry among the
        // ends.
        if (key != "startTime")
            global->statusEndTimes[status] = end;
        if (tool.type == ToolInfo::status)
            takeActiveStatus(tool.type2, key, time);
        // checkMaincityCustom reads statusEndTimes, so the new end has to be stored by now.
        if (tool.type2 == ToolInfo::citySkinStatus)
            checkMaincityCustom();
        else if (tool.type2 == ToolInfo::soldierLookStatus)
            post(ImperialScene::updateSoldierEffect);
        // Here the time left is kept and not the end: 5000 at the world time 4400 gives 600.
        if (isFreeBuff(status))
            FreeBuffController::getInstance()->m_freeBuffTime = end - worldTime();
    }
}

/** A status that is known without its start begins now. */
void ToolController::takeActiveStatus(int type2, const std::string& key, const std::string& time)
{
    // The first access for a type2 makes an empty holder, which is filled below.
    CCSafeObject<ValueDict>& active = m_statusItems[type2];
    if (active && !active->has("startTime"))
    {
        const auto now = static_cast<long long>(WorldController::getInstance()->getTime());
        active->set("startTime", std::to_string(now));
        return;
    }
    if (!active)
        active = ValueDict::create();
    // A key other than startTime is the number of a status, and its time is the end.
    if (!key.empty())
        active->set(key == "startTime" ? "startTime" : "endTime", time);
}

// Nothing checks here whether the parts suffice, so this belongs after a success. With 5 and 2
// parts in the bag and a recipe of 3 and 2, there remain 2 and 0, and one whole item more.
void ToolController::takeComposed(int partId)
{
    ToolInfo& whole = getToolInfoById(composeTarget(partId));
    whole.setCNT(whole.getCNT() + 1);
    for (const ComposeMaterial& material : composeRecipe(partId))
    {
        ToolInfo& part = getToolInfoById(material.itemId);
        part.setCNT(part.getCNT() - material.needed);
    }
    // One notice after all the counts, so that no view sees the new item beside parts that are
    // already spent.
    post(refreshToolData);
}
