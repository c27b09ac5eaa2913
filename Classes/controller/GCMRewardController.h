#pragma once

#include "engine/base/RefObject.h"

#include <string>
#include <vector>

class ValueArray;
class ValueDict;

/** A reward that a message to the telephone has promised. */
class GCMRewardInfo
{
public:
    GCMRewardInfo() = default;
    explicit GCMRewardInfo(const ValueDict* data);

    std::string actId;
    std::string title;
    std::string contents;
    std::string reward; // as the server words it
};

/**
 * The rewards of events: giving them, and letting them fly over the screen.
 *
 * A reward list holds entries of "type" (a `RewardController::RewardType`), "value" and perhaps the new
 * "total". What is shown of it is a list of pairs: a name such as "wood", then an amount, or the id of a
 * "general" or an "equip".
 */
class GCMRewardController : public RefObject
{
public:
    static constexpr const char* rewardUpdate = "city_gcmreward_update"; // a notice without an object

    static GCMRewardController* getInstance();
    static void purgeData();

    // Promised rewards
    void initGCMRewardData(ValueDict* loginData);
    /** Accepts the first one. */
    void sendReward(const std::string& actId);

    // Giving; both return the pairs, among which there are no items
    /** Leaves in each item's "count" and "rewardAdd" how many it has added. */
    ValueArray* retReward2(ValueArray* rewards, bool fly = false);
    /** Of new totals by name, with lists of "goods", "general" and "equip". */
    ValueArray* retReward(ValueDict* rewards);

    // Flying
    /** The pairs rise in a column. */
    void flyReward(ValueArray* shown);
    /**
     * The items pop out in rows, and pairs among them rise. An item without "rewardAdd" shows what its
     * "count" is above the bag's, so it flies before it is given.
     */
    void flyToolReward(ValueArray* items);
    /** The pairs and items of a reward list, without giving anything. */
    ValueArray* getFlyArr(ValueArray* rewards);
    std::string getPicByType(const std::string& type, int value);
    void aniComplete(RefObject* node);

    std::vector<GCMRewardInfo> m_pushRewards;

private:
    /** How many an item's entry adds to the bag. */
    static int gainOf(const ValueDict* item);
};
