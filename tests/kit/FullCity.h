#pragma once

#include "controller/FunBuildController.h"
#include "controller/SceneController.h"
#include "kit/Drift.h"
#include "kit/ServerData.h"
#include "model/GlobalData.h"

#include <set>
#include <string>

/** A city in which all 60 slots are built, for tests, pictures and measurements. */
namespace fullCity
{
/** By slot, in thousands: the town, the drill grounds from 21 on, the fields from 26 on. */
constexpr int types[] = {400, 419, 418, 403, 416, 421, 404, 429, 430, 423, 424, 425, 426, 407, 417,
                         402, 401, 409, 406, 405, 428, 427, 427, 427, 427, 427, 415, 413, 415, 413,
                         415, 411, 413, 415, 410, 411, 412, 414, 410, 412, 415, 413, 414, 412, 410,
                         414, 411, 415, 412, 414, 410, 413, 401, 404, 412, 414, 411, 410, 405, 440};

constexpr int keyAt(int slot)
{
    return types[slot] * 1000000 + slot;
}

/** The buildings as the log-in lists them. Every field has a harvest waiting. On free slots nothing stands
 * yet. */
inline std::string buildings(const std::set<int>& free = {})
{
    std::string list;
    for (int slot = 0; slot < static_cast<int>(std::size(types)); ++slot)
    {
        if (free.contains(slot))
            continue;
        list += (slot ? "," : "") +
                json(R"({"itemId": ?, "pos": ?, "uuid": ?, "level": ?, "lockState": 1, ...})",
                     types[slot] * 1000, slot, "full" + std::to_string(slot), slot ? 1 + slot * 7 % 24 : 25,
                     slot > 25 ? R"("para1": 900, "para2": 9000, "refreshTime": 1000)" : "");
    }
    return json(R"({"building": [...]})", list);
}

/** Takes the place of the player's buildings and opens every zone. The next visit to the city shows it. */
inline void build()
{
    hasPlayedServer = true;
    auto* controller = FunBuildController::getInstance();
    GlobalData::shared()->buildingMap.clear();
    for (auto& [id, zone] : controller->m_bigTiles)
        zone.setOpen();
    for (auto& [slot, tile] : controller->m_tiles)
        tile.setOpen();
    controller->retDataFromServer(serverData(buildings()));
}

/** Leaves the city that is shown and enters the full one. */
inline void visit()
{
    SceneController* scenes = SceneController::getInstance();
    scenes->doLastSceneClear(SceneController::sceneCity);
    build();
    scenes->doSceneInit(SceneController::sceneCity, false, true, false, -1, MapType::none);
}
} // namespace fullCity
