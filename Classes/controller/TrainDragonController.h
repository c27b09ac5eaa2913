#pragma once

#include "engine/node/Node.h"
#include "model/ToolInfo.h"
#include "model/TrainDragonInfo.h"

#include <map>
#include <string>
#include <vector>

class ValueDict;

/** The dragons in training, asked for anew every half minute. A node for its timer. */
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
    enum Feed
    {
        experience = 0,
        forces = 1,
        energy = 2
    };

    // Notices, without an object
    static constexpr const char* getDragon = "get_dragon";
    static constexpr const char* dragonsLoaded = "refreshDragonInfo";
    static constexpr const char* reloadTableView = "reloadTableView";
    static constexpr const char* useDragonTools = "useDragonTools";
    static constexpr const char* refreshDragonBuild = "refresh_dragon_build";

    static TrainDragonController* getInstance();
    static void purgeData();

    void refreshDragonInfo(float seconds);
    /** The list of all dragons, or with a uuid that one alone. */
    void initDragonInfo(const std::string& json, const std::string& uuid);
    void handleResponse(ValueDict* message, int kind);
    void startFirstUseDragonGuide(ValueDict* /*message*/) {}

    /** The one that goes with the next march; "" for none. */
    void select(const std::string& uuid);

    /** Fills the list from the map, by uuid. */
    bool initDragonVector();
    /** Fills the list with what the player owns of that kind of feed. */
    bool getToolsByType(int feed);

    std::map<std::string, TrainDragonInfo> m_dragonMap; // by uuid
    std::vector<TrainDragonInfo> m_dragonList;
    std::vector<ToolInfo> m_feedTools;

private:
    TrainDragonController();
    /** "" for none. */
    std::string getSelected() const;
};
