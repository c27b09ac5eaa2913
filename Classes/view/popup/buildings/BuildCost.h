#pragma once

#include "controller/QueueController.h"
#include "view/popup/buildings/UpgradeCell.h"

#include <string>
#include <vector>

class FunBuildInfo;
class ScrollView;

/** What the next level of a building takes, and what that comes to for the player as he stands. */
struct BuildCost
{
    struct Condition
    {
        UpgradeCell::Kind kind;
        int id;
        int value;
    };

    enum Place
    {
        city,
        dragonValley
    };

    BuildCost() = default;
    /** The record of a building that stands, or one from the building table. */
    explicit BuildCost(const FunBuildInfo& building, Place place = city);

    /** The conditions from the bottom up. Their buttons work only within the frame. */
    void listIn(ScrollView* list, Node* frame, int buildId) const;

    /** In seconds, with the player's build speed. */
    int m_upTime = 0;
    /** The price of having it at once: the time and all that is missing. */
    int m_instantGold = 0;
    /** What pays for the missing resources and items alone. */
    int m_lackGold = 0;
    int m_lackFood = 0;
    int m_lackWood = 0;
    int m_lackIron = 0;
    int m_lackStone = 0;
    /** All buildings that it needs are there. */
    bool m_canBuild = true;
    /** A free one, else the one that ends first. */
    int m_qid = QueueController::noQueue;

    std::vector<Condition> m_resources; // in the order of the list, from the bottom
    std::vector<Condition> m_itemNeeds;
    std::vector<Condition> m_buildingNeeds;
    std::vector<Condition> m_queues; // the busy one that is in the way, if any
};

/** How many buildings of a type the main city's level allows; 0 for any number. */
int getBuildLimit(const std::string& type);

/**
 * What a type unlocks at each level, as "unlock_item" lists it: the level first, then the ids. Entries
 * without a level are left out.
 */
std::vector<std::vector<std::string>> getUnlocks(const std::string& type);
