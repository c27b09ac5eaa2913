#pragma once

#include <string_view>
#include <vector>

class ValueDict;

/** All that is known of a type of reward. */
struct RewardKind
{
    /** The ways in which the server tells of rewards. */
    enum Way : unsigned
    {
        list = 1,
        eventList = 2,
        newTotal = 4, // of an event, under `eventName`
        bossText = 8,
        scoutReport = 16,
    };

    static constexpr int noResource = -1;

    int type; // a `RewardController::RewardType`
    const char* name = "";
    const char* eventName = ""; // what events and flying rewards call it
    unsigned ways = 0;          // those in which it comes as an amount
    int& (*amount)() = nullptr; // the player's
    // Its look: that of a resource, or one of its own
    int resource = noResource;
    const char* icon = "";
    const char* text = "";

    /** The player's amount, as an answer tells it. */
    void takeTotal(int total) const;

    // Null for an unknown one.
    static const RewardKind* find(int type);
    /** Null also when it never comes that way. */
    static const RewardKind* find(int type, Way way);
    static const RewardKind* findByName(std::string_view name);
    static const RewardKind* findByEventName(std::string_view name);
    /** In the order in which new totals are shown. */
    static std::vector<const RewardKind*> allOf(Way way);
};

/** An item that an answer brings, with the player's new count of it. */
void takeItem(const ValueDict* item);
