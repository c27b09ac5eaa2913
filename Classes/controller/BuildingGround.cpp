/*
 * Keeps the slots of the city, opens them zone by zone, and moves a building from one slot to
 * another. Rows fill the building and tile of each slot, and opening a zone opens all its slots. A
 * move collects two positions, sends them, and changes the local records only in EndMoveBuild,
 * when the reply has been accepted. A building's key is made from its type and position, so a move
 * gives it a new key that the records, the next levels and the work queues must all take over.
 */
#include "controller/BuildingController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/NumberLists.h"
#include "Net/Refusal.h"
#include "Net/command/GroundCommands.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "engine/base/ValueDict.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "model/QueueInfo.h"
#include "model/ToolInfo.h"
#include "view/popup/city/MoveBuildView.h"
#include "view/popup/hud/UIComponent.h"

#include <algorithm>

// Slots and zones, and how a building gets from one slot to another.

void BuildingController::loadSlots(const char* group)
{
    for (ValueDict* row : rowsOf(group))
    {
        const int slot = row->getInt("position");
        m_positionBuildings[slot] = row->getText("building");
        m_tiles[slot] = TileInfo(row);
    }
}

// Zones

void BuildingController::initOpenTile(const std::string& zones)
{
    // The delayed zone stays shut here, and zones already open are passed over so that their
    // unlocking is not posted again.
    for (const int zone : numbersOf(zones, ","))
        if (zone != getDelayOpenTileID() && m_bigTiles[zone].state != BigTileInfo::open)
            unlockZone(zone); // the city may be there already, and the reply was lost
    // Zones that were open before this call did not go through unlockZone, so their slots are
    // opened here, without a notice.
    for (const auto& [id, zone] : m_bigTiles)
        if (zone.state == BigTileInfo::open)
            for (const int slot : numbersOf(zone.position))
                m_tiles[slot].setOpen();
}

void BuildingController::unlockZone(int id)
{
    BigTileInfo& zone = m_bigTiles[id];
    zone.setOpen();
    for (const int slot : numbersOf(zone.position))
    {
        m_tiles[slot].setOpen();
        post(unlockTile, slot);
    }
    // The same notice carries first each slot and last the zone itself, when the zone and its
    // slots are already open.
    post(unlockTile, id);
}

// True means that the command went out, not that the zone is open.
bool BuildingController::startOpenTile(int id, int resourceGold, int gold)
{
    const BigTileInfo& zone = m_bigTiles[id];
    GlobalData* global = GlobalData::shared();
    const std::pair<int ResourceInfo::*, int> costs[] = {{&ResourceInfo::wood, zone.wood},
                                                         {&ResourceInfo::food, zone.food},
                                                         {&ResourceInfo::stone, zone.stone},
                                                         {&ResourceInfo::iron, zone.iron}};
    const auto isShort = [global](const auto& cost)
    { return global->resourceInfo.*cost.first < cost.second; };
    const int price = resourceGold + gold;
    // A shortage stops the player only when no gold is offered. With a price of 1 or more it is
    // let through, and hasGold decides alone.
    if (price < 1 && std::ranges::any_of(costs, isShort))
    {
        CCCommonUtils::flyText(localText("102197"));
        return false;
    }
    if (!hasGold(price))
        return false;
    // The flag is 1 only if part of the gold stands in for resources; gold for anything else
    // leaves it 0.
    auto* command = new TileOpenCommand(id, "tile.open", resourceGold > 0 ? 1 : 0);
    // The gold buys only what is missing.
    for (const auto& [resource, cost] : costs)
        command->pay(resource, cost);
    post(ResourceInfo::resourcesUpdate);
    command->sendAndRelease();
    afterSending();
    return true;
}

// Moves

void BuildingController::OpenMoveBuild()
{
    m_moveMode = true;
    post(moveBuild, "-1");
}

void BuildingController::SetMoveBuildPos(int pos)
{
    m_movePositions.push_back(pos);
    // Exactly the second position opens the popup. The order counts, since StartMoveBuild sends
    // the first and the second as they were picked.
    if (m_movePositions.size() == 2)
        openPopup(MoveBuildView::create());
    post(moveBuild, std::to_string(pos));
}

// Takes back only the second position; the first stays picked, so another partner can be chosen
// for it.
void BuildingController::CancelLastSetPos()
{
    if (m_movePositions.size() != 2)
        return;
    const int last = m_movePositions.back();
    m_movePositions.pop_back();
    post(cancelLastMoveBuild, std::to_string(last));
}

void BuildingController::CancelMoveBuild()
{
    m_moveMode = false;
    m_movePositions.clear();
    post(cancelMoveBuild);
}

// Nothing moves locally yet, and the picked positions stay in the list.
void BuildingController::StartMoveBuild(int gold)
{
    if (m_movePositions.size() != 2)
        return;
    (new FunBuildMove(m_movePositions[0], m_movePositions[1], gold))->sendAndRelease();
}

namespace
{
struct Move
{
    int oldKey = 0; // 0 for an empty position
    int newKey = 0;
};
} // namespace

static Move moveBuildingTo(std::map<int, FunBuildInfo>& records, int position, int oldKey)
{
    // An empty position yields a pair of zeros. Otherwise the record is edited in place but still
    // lies under its old key until changeKeys runs; `at` throws if the key is unknown.
    if (oldKey == 0)
        return {};
    FunBuildInfo& building = records.at(oldKey);
    building.pos = position;
    building.itemId = BuildingController::getBuildKey(building.type, position);
    return {oldKey, building.itemId};
}

/** Both are taken out before one comes back: two buildings of a type change keys. */
static void changeKeys(std::map<int, FunBuildInfo>& records, const Move& one, const Move& other)
{
    // With two buildings of one type, each new key is the other's old one. An insert under an
    // occupied key would fail and the record would be lost with its handle.
    auto first = records.extract(one.oldKey);
    auto second = records.extract(other.oldKey);
    // A handle is empty for an empty position, or in the next levels for a building without an
    // entry there. Its key must not be touched, and inserting it does nothing.
    if (first)
        first.key() = one.newKey;
    if (second)
        second.key() = other.newKey;
    records.insert(std::move(first));
    records.insert(std::move(second));
}

void BuildingController::EndMoveBuild(ValueDict* params, int from, int to)
{
    // A refused move leaves the records as they were; only the display is told.
    if (showsRefusal(params))
    {
        UIComponent::getInstance()->onCancelMoveBuild();
        return;
    }
    if (params->has("count"))
        toolOf(ItemId::buildingMove).setCNT(params->getInt("count"));
    takeGold(params, "remainGold");
    swapPositions(from, to);
    UIComponent::getInstance()->onCancelMoveBuild();
}

void BuildingController::swapPositions(int from, int to)
{
    if (from == to)
        return;
    // Both queues are looked up by old key before either is changed. For two buildings of one
    // type, the first queue's new key would otherwise match the second's old one.
    const int keys[] = {getBuildIdByPos(from), getBuildIdByPos(to)};
    auto* queues = QueueController::getInstance();
    const int qids[] = {keys[0] > 0 ? queues->getQueueQidByKey(std::to_string(keys[0])) : 0,
                        keys[1] > 0 ? queues->getQueueQidByKey(std::to_string(keys[1])) : 0};
    const Move moves[] = {moveBuildingTo(records(), to, keys[0]), moveBuildingTo(records(), from, keys[1])};
    changeKeys(records(), moves[0], moves[1]);
    // What the work on them will bring goes along.
    changeKeys(m_nextLevels, moves[0], moves[1]);
    for (int i = 0; i < 2; ++i)
        if (qids[i] > 0)
            GlobalData::shared()->queueMap[qids[i]].key = std::to_string(moves[i].newKey);

    // An empty position is reported as key 0, both old and new. The building of newBuild1 now
    // stands at pos2, and that of newBuild2 at pos1.
    ValueDict* moved = ValueDict::create();
    moved->set("oldBuild1", std::to_string(moves[0].oldKey));
    moved->set("oldBuild2", std::to_string(moves[1].oldKey));
    moved->set("newBuild1", std::to_string(moves[0].newKey));
    moved->set("newBuild2", std::to_string(moves[1].newKey));
    moved->set("pos1", std::to_string(from));
    moved->set("pos2", std::to_string(to));
    post(finishMoveBuild, moved);
}
