/*
 * Fills the global records with a small army by passing JSON through the InitData functions, then
 * gives tests short ways to reach them. Tests read and change the records by reference, build
 * replies with job() and add buildings with build(). What they hold are the global objects
 * themselves and not copies.
 */
#pragma once

#include "Ext/InitData.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/QueueController.h"
#include "kit/WithGold.h"
#include "model/ArmyInfo.h"
#include "model/QueueInfo.h"
#include "model/TreatInfo.h"

/** A player with a few soldiers, traps and wounded, and idle queues for them. The test plays the server. */
class WithArmy : public WithGold
{
protected:
    /* The base goes first, since the data below is loaded into the game that it sets up. */
    void SetUp() override
    {
        WithGold::SetUp();
        /* The ids tie the lists together: 107000 has 300 soldiers at home, 50 on a march and 30 in
           the hospital. The queues share qid 1 and differ in type and uuid. */
        ValueDict* data = serverData(R"({
            "army": [
                {"id": 107000, "free": 300, "march": 50, "time": 10, "food": 10, "wood": 4, "heal_res": 50,
                    "heal_time": 300, "upkeep": 0.5, "load": 6, "speed": 30},
                {"id": 107101, "free": 100, "time": 10, "food": 40, "heal_res": 50, "power": 2.5, "upkeep": 1.25,
                    "load": 9, "speed": 20}],
            "fort": [{"id": 107900, "free": 40, "time": 60, "power": 2}],
            "hospital": [{"id": 107000, "dead": 30}, {"id": 107101, "dead": 20}],
            "queue": [{"qid": 1, "type": 1, "uuid": "barracks"}, {"qid": 1, "type": 2, "uuid": "workshop"},
                {"qid": 1, "type": 3, "uuid": "hospital"}, {"qid": 1, "type": 6, "uuid": "academy"}]})");
        InitData::initArmy(data);
        InitData::initFort(data);
        InitData::initTreat(data);
        InitData::initQueue(data);
    }

    static ArmyController* army() { return ArmyController::getInstance(); }
    /* Here and in the two below, at() throws for an id that is not loaded and does not add an
       empty record. */
    static ArmyInfo& soldiers(const std::string& id) { return global()->armyMap.at(id); }
    static ArmyInfo& traps(const std::string& id) { return global()->fortMap.at(id); }
    static TreatInfo& wounded(const std::string& id) { return global()->treatMap.at(id); }
    /* Goes by the uuid, because the qid in the data above is the same for each queue. */
    static int qidOf(const std::string& uuid)
    {
        return QueueController::getInstance()->getQueueQidByUuid(uuid);
    }
    /** The queue of a reply that begins a job. */
    static std::string job(int queueType, int itemId, int seconds)
    {
        /* The values fill the question marks from left to right. The job starts now and ends after
           the given seconds, both in milliseconds: 60 seconds put updateTime 60000 after
           startTime. */
        return json(R"({"qid": 1, "type": ?, "startTime": ?, "updateTime": ?, "itemObj": {"itemId": ?}})",
                    queueType, in(0), in(seconds), itemId);
    }
    /* Adds the building or overwrites these fields of one that is there; its other fields stay as
       they are. The type is the key without its last three digits, so 402001 gives 402. */
    static FunBuildInfo& build(int key, int para1, int para2 = 0)
    {
        FunBuildInfo& building = global()->buildingMap[key];
        building.itemId = key;
        building.type = key / 1000;
        building.state = FunBuildInfo::idle;
        building.level = 1;
        building.para1 = para1;
        building.para2 = para2;
        return building;
    }
};
