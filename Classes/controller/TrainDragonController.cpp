/*
 * Keeps the training dragons by uuid in one map, which two server sources fill: a JSON list
 * through initDragonInfo and pushes through handleResponse. Both turn their data into a
 * TrainDragonInfo, derive its flags, restore the selection and post notices for the views. The
 * flags are as old as the last reading, since nothing here works them out anew in between. The two
 * lists that initDragonVector and getToolsByType fill are copies and do not follow later changes.
 */
#include "controller/TrainDragonController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCRapidXMLParser.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/NumberLists.h"
#include "Ext/OnlyOne.h"
#include "Net/command/TrainDragonCommands.h"
#include "Net/push/PushBase.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/director/Scheduler.h"
#include "engine/files/JsonItem.h"
#include "scene/SceneTransition.h"
#include "view/popup/TrainDragon/DragonLevelUpPopUpView.h"

static OnlyOne<TrainDragonController> instance;

TrainDragonController::TrainDragonController()
{
    Scheduler::shared()->schedule(&TrainDragonController::refreshDragonInfo, this, 30);
}

TrainDragonController* TrainDragonController::getInstance()
{
    return instance.get([] { return new TrainDragonController; });
}

void TrainDragonController::purgeData()
{
    instance.end();
}

void TrainDragonController::refreshDragonInfo(float /*seconds*/)
{
    (new TrainDragonCommand(""))->sendAndRelease();
}

// From the server

static void deriveFlags(TrainDragonInfo& dragon)
{
    // The row for the level after this one tells which castle it needs: a dragon of level 4 looks
    // up exp_5. The 1LL makes the sum wider than int, so the highest int level cannot overflow.
    const ValueDict* nextLevel =
        LocalController::shared()->DBXMLManager()->findObject("exp_" + std::to_string(dragon.level + 1LL));
    const int time = serverTime();
    LOG_INFO("worldTime = %d", time);
    dragon.marching = !dragon.marchid.empty();
    // Where the table has no next row, the flag is true without a look at the castle.
    dragon.canLevelUp =
        !nextLevel || FunBuildController::getInstance()->getMainCityLv() >= nextLevel->getInt("castle");
    // last_dead_time is taken as the end of the death, not its start: with 500 there, the dragon
    // is dead at 499 and alive at 500.
    dragon.dead = time < dragon.last_dead_time;
}

static TrainDragonInfo readDragon(const JsonItem* entry)
{
    TrainDragonInfo dragon;
    dragon.uuid = JsonItem::getText(entry, "uuid");
    dragon.last_dead_time = JsonItem::getInt(entry, "last_dead_time");
    dragon.marchid = JsonItem::getText(entry, "marchid");
    dragon.exp = JsonItem::getFloat(entry, "exp");
    dragon.level = JsonItem::getInt(entry, "level");
    dragon.hp = JsonItem::getInt(entry, "hp");
    dragon.forces = JsonItem::getInt(entry, "forces");
    dragon.limit_forces = JsonItem::getInt(entry, "limit_forces");
    dragon.energy = JsonItem::getInt(entry, "energy");
    dragon.limit_energy = JsonItem::getInt(entry, "limit_energy");
    dragon.itemid = wholeOf(JsonItem::getText(entry, "itemid"));
    dragon.power = JsonItem::getInt(entry, "power");
    deriveFlags(dragon);
    return dragon;
}

/** A push does not tell the hit points. */
static TrainDragonInfo readDragon(const ValueDict* params)
{
    TrainDragonInfo dragon;
    params->read("uuid", dragon.uuid);
    params->read("level", dragon.level);
    params->read("forces", dragon.forces);
    params->read("energy", dragon.energy);
    params->read("exp", dragon.exp);
    params->read("marchid", dragon.marchid);
    params->read("limit_forces", dragon.limit_forces);
    params->read("limit_energy", dragon.limit_energy);
    params->read("last_dead_time", dragon.last_dead_time);
    params->read("itemid", dragon.itemid);
    params->read("power", dragon.power);
    deriveFlags(dragon);
    return dragon;
}

void TrainDragonController::initDragonInfo(const std::string& json, const std::string& uuid)
{
    // The selection lives in the map's entries alone, so it has to be read before they are cleared
    // or replaced.
    const std::string selected = getSelected();
    if (uuid.empty())
        m_dragonMap.clear();
    const JsonRoot list = JsonItem::parse(json);
    for (int i = 0; i < JsonItem::getSize(list); ++i)
    {
        const JsonItem* entry = JsonItem::getItem(list, i);
        if (!JsonItem::isObject(entry))
            continue;
        const TrainDragonInfo dragon = readDragon(entry);
        // emplace leaves an existing entry as it is, so the named dragon must be erased first to
        // take its new numbers. Other dragons in such an answer are added if they are new and
        // otherwise stay unchanged.
        if (dragon.uuid == uuid)
            m_dragonMap.erase(uuid);
        m_dragonMap.emplace(dragon.uuid, dragon);
    }
    // If the selected dragon is no longer in the map, none is selected afterwards.
    select(selected);
    post(getDragon);
    post(dragonsLoaded);
    post(reloadTableView);
}

void TrainDragonController::handleResponse(ValueDict* message, int kind)
{
    const ValueDict* params = PushBase::paramsOf(message);
    if (!params)
        return;
    const std::string selected = getSelected();
    const TrainDragonInfo dragon = readDragon(params);
    m_dragonMap[dragon.uuid] = dragon;
    if (kind == created)
        post(getDragon);
    if (DragonLevelUpPopUpView* view = kind == levelledUp ? DragonLevelUpPopUpView::create() : nullptr)
    {
        view->setDate(dragon);
        openNews(view);
    }
    select(selected);
    post(useDragonTools);
    post(refreshDragonBuild);
    post(getDragon);
}

std::string TrainDragonController::getSelected() const
{
    for (const auto& [uuid, dragon] : m_dragonMap)
        if (dragon.selected)
            return uuid;
    return {};
}

void TrainDragonController::select(const std::string& uuid)
{
    for (auto& [key, dragon] : m_dragonMap)
        dragon.selected = key == uuid;
}

// For the views

bool TrainDragonController::initDragonVector()
{
    m_dragonList.clear();
    for (const auto& [uuid, dragon] : m_dragonMap)
        m_dragonList.push_back(dragon);
    return true;
}

bool TrainDragonController::getToolsByType(int feed)
{
    static constexpr const char* rows[] = {"feed_exp", "feed_force", "feed_energy"};
    m_feedTools.clear();
    // The kind of feed is the index into rows, so it must be checked against the enum's ends
    // first. An unknown kind leaves the list empty.
    if (feed < experience || feed > energy)
        return true;
    auto& stock = ToolController::getInstance()->m_toolInfos;
    // The tools follow the order of the ids in the row. They are looked up with find because
    // indexing would add missing ones to the player's stock.
    for (const int id : numbersOf(CCCommonUtils::getPropById(rows[feed], "ids"), ","))
        if (const auto tool = stock.find(id); tool != stock.end() && tool->second.getCNT() != 0)
            m_feedTools.push_back(tool->second);
    return true;
}
