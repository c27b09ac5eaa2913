#pragma once

#include <string>

class ValueDict;

/** A member asks the alliance: to shorten one of his queues, or for stamina. */
struct AllianceHelp
{
    /** The `stats` of a request that the player can answer. */
    static constexpr int unanswered = 1;

    static AllianceHelp forQueue(const ValueDict* data);
    static AllianceHelp forStamina(const ValueDict* data);

    bool isUnanswered() const { return stats == unanswered; }

    std::string helpId;
    std::string uuid; // of a request for stamina
    std::string senderId;
    std::string allianceId;
    std::string name;
    std::string pic;
    int picVer = 0;
    bool isValid = false;
    int stats = 0;
    int currentHelp = 0;
    int amount = 0; // of helps that it takes
    int level = 0;
    std::string buildingName; // of whatever the queue works on
    int allianceHelpType = 0; // a kind of queue
    bool isStaminaHelp = false;

private:
    void readCommon(const ValueDict* data);
};
