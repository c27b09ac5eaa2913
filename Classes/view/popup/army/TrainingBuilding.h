#pragma once

#include <string>
#include <vector>

class ArmyInfo;

/** A barracks or the trap workshop, as its views see it: the best building of a type stands for all. */
struct TrainingBuilding
{
    static constexpr int trapWorkshop = 416000;

    TrainingBuilding() = default;
    explicit TrainingBuilding(int buildKey);

    int type() const { return key / 1000; }
    bool isFort() const { return type() == trapWorkshop; }
    /** The common sheet with its soldiers' pictures. */
    int sheet() const { return key / 1000000 - 223; }

    // What it makes
    /** By the level that opens them. */
    std::vector<std::string> kinds() const;
    /** The place of the first kind of the highest open tier; 0 when none is open. */
    int bestOf(const std::vector<std::string>& ids) const;
    /** An empty record for an unknown id. Not to be kept: a log-in replaces the records. */
    ArmyInfo* record(const std::string& id) const;
    bool isLocked(const ArmyInfo& kind) const;

    // Its queue
    /** `QueueController::noQueue` when it has no batch. */
    int busyQid() const;
    bool checkEmptyQuene() const;

    // Limits
    /** Soldiers in one order. */
    static int getBatchMax();
    /** Traps that the wall has room for, and those that stand there. */
    static int getMaxFort();
    static int getStandingForts();
    /** Traps that the workshops make in that time; 0 of a kind that takes no time. */
    static int getFortCountByHour(const ArmyInfo& kind, int hours);
    static int getFortRecommandCount(const ArmyInfo& kind);
    /** As many as the stocks pay for. */
    static int getFortResourceTrainMax(const ArmyInfo& kind);

    int key = 0;
    int level = 0;
    std::string name; // a text id
    std::string openArms;
};

/** What the recommended quest wants trained; no id when it is about something else. */
struct QuestTraining
{
    static constexpr int functionType = 3;
    static QuestTraining current();

    std::string armyId;
    int count = 0;
};
