/*
 * Tells which positions and zones of the city are open, opens zones and gives out what they bring.
 * endOpenTile handles the server's reply: gold and resources first, then the zone, then its
 * reward. For zones within the walls canUnlockInnerCityTile weighs the main city's level and the
 * number of open zones against limits that initUnlockTileNumLimit must have read before. The zone
 * in m_delayedTile takes another way and is opened by timers while the view moves there.
 */
#include "controller/FunBuildController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/Refusal.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/PortActController.h"
#include "controller/RewardController.h"
#include "controller/SceneController.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/director/Scheduler.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ImperialScene.h"

#include <algorithm>
#include <set>

// The positions and zones of the city, and how they are opened.

bool FunBuildController::bigTileOpen(int position)
{
    const auto tile = m_tiles.find(position);
    // A position without a record counts as open.
    return tile == m_tiles.end() || tile->second.state == TileInfo::open;
}

// Opening a zone

/** The entries with what each item has gained. What an item's total adds can be told only until it is given.
 */
static ValueArray* withGains(const ValueArray* rewards)
{
    ValueArray* result = ValueArray::create();
    for (ValueDict* reward : recordsOf(rewards))
    {
        result->add(reward);
        ValueDict* item = reward->getDict("value");
        // The count is the item's new total, so the gain is the difference: a total of 12 with 9
        // in the bag gives 3. A gain that the server has named is kept.
        if (item && item->has("count") && !item->has("rewardAdd"))
            item->set("rewardAdd", item->getInt("count") - toolOf(item->getInt("itemId")).getCNT());
    }
    return result;
}

void FunBuildController::endOpenTile(ValueDict* params, int zone)
{
    // After a refusal the zone stays closed, and gold and resources aren't touched.
    if (showsRefusal(params))
        return;
    takeGold(params, "gold");
    GlobalData::shared()->resourceInfo.setResourceData(params);
    unlockZone(zone);
    ValueArray* award = params->getArray("award");
    // The zone is open by now; it just brings nothing.
    if (!award)
        return;
    auto* port = PortActController::getInstance();
    constexpr int guidedZone = 9996;
    if (zone != guidedZone)
    {
        // The city shows it when the zone's animation is over. The player has it now: these are totals, and
        // given only then they would undo what he has used meanwhile.
        port->m_openTileRewards = withGains(award);
        port->m_openTileLine = RewardController::getInstance()->retReward(award, true);
        post(ToolController::refreshToolData);
        post(openTileReward);
        return;
    }
    // This zone doesn't wait for openTileReward: the guide moves on and the reward flies right
    // away.
    GuideController::share()->setGuide("3072100");
    port->flyReward(award, true, false);
    RewardController::getInstance()->retReward(award, true);
    post(ToolController::refreshToolData);
}

void FunBuildController::testOpenTile(int zone)
{
    // Opens the zone without asking the server, so no gold is taken and no reward given.
    unlockZone(zone);
}

// The zones within the walls: the main city's level limits how many may be open.

void FunBuildController::initUnlockTileNumLimit()
{
    // "head|id,level;id,power;id,zones|..."
    const std::vector<std::string> levels =
        CCCommonUtils::splitString(rowOf(mainCity)->getText("information"), "|");
    // Begins at 1 to pass over the head. In "h|1,5;2,100;3,4" the first part gives level 5 and the
    // third 4 zones, stored as "5" with 4. The power in between isn't read, and entries with parts
    // missing are skipped.
    for (size_t i = 1; i < levels.size(); ++i)
    {
        const std::vector<std::string> parts = CCCommonUtils::splitString(levels[i], ";");
        if (parts.size() < 3)
            continue;
        const std::vector<std::string> level = CCCommonUtils::splitString(parts[0], ",");
        const std::vector<std::string> zones = CCCommonUtils::splitString(parts[2], ",");
        if (level.size() > 1 && zones.size() > 1)
            GlobalData::shared()->unlockTileConfig->set(level[1], wholeOf(zones[1]));
    }
}

bool FunBuildController::isTileInnerCity(int zone)
{
    const auto found = m_bigTiles.find(zone);
    // An unknown zone counts as outside the walls.
    return found != m_bigTiles.end() && found->second.inner;
}

bool FunBuildController::isNumLimitTile(int zone)
{
    return GlobalData::shared()->tileNumLimits.contains(zone);
}

bool FunBuildController::allInnerCityNumLimitTileUnlock()
{
    // Also true when no zone within the walls is limited in number.
    return std::ranges::none_of(m_bigTiles,
                                [this](const auto& entry)
                                {
                                    const auto& [id, zone] = entry;
                                    return zone.inner && zone.state != BigTileInfo::open &&
                                           isNumLimitTile(id);
                                });
}

static void hintAtLock(const char* text, int number)
{
    CCCommonUtils::flyHint("lock-trees_1.png", "", localText(text, {std::to_string(number)}));
}

bool FunBuildController::canUnlockInnerCityTile(int id)
{
    const auto zone = m_bigTiles.find(id);
    if (zone == m_bigTiles.end())
        return false;
    const int level = getMainCityLv();
    if (level < zone->second.lv)
    {
        hintAtLock("102118", zone->second.lv);
        return false;
    }
    // Counts every open zone within the walls, including those that isNumLimitTile doesn't know.
    const auto openZones =
        std::ranges::count_if(m_bigTiles, [](const auto& entry)
                              { return entry.second.inner && entry.second.state == BigTileInfo::open; });
    const ValueDict* limits = GlobalData::shared()->unlockTileConfig;
    const auto isFull = [&](int atLevel)
    {
        const std::string key = std::to_string(atLevel);
        // A level is full once the open zones reach its limit: with a limit of 4, the fourth open
        // zone fills it.
        return limits->has(key) && limits->getInt(key) <= openZones;
    };
    // A level without a limit of its own opens nothing, and the player gets no hint.
    if (!limits->has(std::to_string(level)))
        return false;
    if (!isFull(level))
        return true;
    // Finds the next level with room. At level 5 with 4 zones open and limits of 4, 4 and 5 for
    // levels 5 to 7, the search stops at 7 and the hint says 2. A level without a limit ends it
    // too.
    int next = level + 1;
    while (isFull(next))
        ++next;
    hintAtLock("7100305", next - level);
    return false;
}

int FunBuildController::recommandUnLockTile()
{
    // The set puts the ids in rising order, so the lowest one wins within each state.
    std::set<int> limited;
    for (const ValueDict* zone : rowsOf("area_num"))
        limited.insert(zone->getInt("id"));
    // Zones locked without a mark come first, the other locked ones only if there are none. The
    // remainder takes the zone's number from the row's id: 10023 gives 23. If nothing fits, the
    // answer is -1.
    for (const int state : {BigTileInfo::lockedWithoutMark, BigTileInfo::locked})
        for (const int id : limited)
            if (m_bigTiles[id % 10000].state == state)
                return id % 10000;
    return -1;
}

// The alliance's zone opens before the player's eyes, and its ship sails in.

void FunBuildController::startDelayOpenTile()
{
    ImperialScene* city = SceneController::getInstance()->getImperialScene();
    // Without the city on screen the zone stays noted, so a later call can still open it.
    if (m_delayedTile == 0 || !city)
        return;
    constexpr float moveTime = 1;
    constexpr float openTime = 2;
    GuideController::share()->setGuide("3050100");
    city->onMoveToPos(3546, 2660, 0, moveTime, 0.7f, false);
    Scheduler::shared()->scheduleOnce(&FunBuildController::delayOpenTile, this, moveTime);
    // The view moves for one second, then the zone opens; the ship follows two seconds later, at
    // second 3.
    Scheduler::shared()->scheduleOnce(&FunBuildController::delayAddAllianceShip, this, moveTime + openTime);
}

void FunBuildController::delayOpenTile(float /*seconds*/)
{
    // Zero means that no zone is waiting. It is set again after opening, so a second call does
    // nothing.
    if (m_delayedTile == 0)
        return;
    unlockZone(m_delayedTile);
    m_delayedTile = 0;
}

void FunBuildController::delayAddAllianceShip(float /*seconds*/)
{
    // Asked for anew, as the player may have left the city while the timer ran.
    if (ImperialScene* city = SceneController::getInstance()->getImperialScene())
        city->addAllianceShip(false);
}
