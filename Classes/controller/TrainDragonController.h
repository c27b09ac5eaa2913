#pragma once

#include "engine/node/Node.h"
#include "model/TrainDragonInfo.h"

#include <map>
#include <string>
#include <vector>

class ValueDict;

/** The dragons in training. A node for its timer. */
class TrainDragonController : public Node
{
public:
    enum DragonPush
    {
        created = 0,
        died = 1,
        levelledUp = 2,
        refreshed = 3
    };

    // Notices, without an object
    static constexpr const char* getDragon = "get_dragon";
    static constexpr const char* useDragonTools = "useDragonTools";
    static constexpr const char* refreshDragonBuild = "refresh_dragon_build";

    static TrainDragonController* getInstance();
    void handleResponse(ValueDict* message, int kind);
    void startFirstUseDragonGuide(ValueDict* /*message*/) {}
    void initDragonInfo(const std::string& json, const std::string& uuid);
    /** Fills the list from the map, by uuid. */
    bool initDragonVector();

    std::map<std::string, TrainDragonInfo> m_dragonMap; // by uuid
    std::vector<TrainDragonInfo> m_dragonList;
};
