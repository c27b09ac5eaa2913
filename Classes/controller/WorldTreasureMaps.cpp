/*
 * Keeps the maps in treasureInfo and sends the requests to get one or to speed one up.
 * initTreasureInfo replaces the list by passing each record to addTreasureInfo, which also serves
 * for single additions. The requests leave the list untouched.
 */
#include "controller/WorldController.h"

#include "Net/command/TreasureMapCommands.h"
#include "controller/ToolController.h"

#include <algorithm>
#include <cmath>

// The player's treasure maps.

void WorldController::initTreasureInfo(const ValueArray* list)
{
    clearTreasureInfo();
    for (ValueDict* entry : recordsOf(list))
        addTreasureInfo(entry);
}

void WorldController::addTreasureInfo(const ValueDict* data)
{
    if (!data)
        return;
    // The designated initializers must stay in the order in which TreasureInfo declares its
    // fields.
    TreasureInfo treasure = {.uuid = data->getText("uuid"),
                             .treasureId = data->getText("treasureId"),
                             .currentOwner = data->getText("currentOwner"),
                             .originalOwner = data->getText("originalOwner"),
                             .targetId = data->getInt("targetId"),
                             .time = data->getInt("time"),
                             .colour = data->getInt("colour"),
                             .state = data->getInt("state")};
    // A record without a treasureId is dropped. The test has to come before the move, which
    // empties the strings.
    if (!treasure.treasureId.empty())
        treasureInfo.push_back(std::move(treasure));
}

void WorldController::removeTreasureInfo(const std::string& uuid)
{
    const auto found = std::ranges::find(treasureInfo, uuid, &TreasureInfo::uuid);
    if (found != treasureInfo.end())
        treasureInfo.erase(found);
}

void WorldController::clearTreasureInfo()
{
    treasureInfo.clear();
}

int WorldController::getTreasureInfoCount() const
{
    return static_cast<int>(treasureInfo.size());
}

// Appends copies and does not clear the list, so a caller can gather several colours in one.
void WorldController::getTreasureList(int colour, std::vector<TreasureInfo>& list) const
{
    for (const TreasureInfo& treasure : treasureInfo)
    {
        if (treasure.colour == colour)
            list.push_back(treasure);
    }
}

bool WorldController::inTreasureArea(const Point& point) const
{
    constexpr float reach = 5; // tiles
    for (const TreasureInfo& treasure : treasureInfo)
    {
        // targetId is the index of a tile. The area is a square with its edge included: round
        // (100, 100) the point (105, 95) is inside and (106, 100) outside.
        const Point away = point - getPointByIndex(treasure.targetId);
        if (std::abs(away.x) <= reach && std::abs(away.y) <= reach)
            return true;
    }
    return false;
}

void WorldController::sendGetTreasureCMD(int itemId)
{
    // Without an entry for the item in m_toolInfos no request is sent.
    if (ToolController::getInstance()->m_toolInfos.contains(itemId))
        (new WorldTreasureMapGetCommand(std::to_string(itemId)))->sendAndRelease();
}

void WorldController::speedupTreasureMap(const std::string& marchUuid)
{
    (new WorldTreasureMapSpeedupCommand(marchUuid))->sendAndRelease();
}
