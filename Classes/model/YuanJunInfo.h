#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"
#include "model/Property.h"

#include <string>

class ValueDict;

/** One player's troops in a rally, or as reinforcement in a city or a building. Times in world seconds. */
class YuanJunInfo : public RefObject
{
public:
    static YuanJunInfo* create();
    void parseInfo(ValueDict* data);
    std::string getTeamPic() const;
    /** The kind of soldiers of which he has the most; the first of equals. */
    std::string getMainSoldier() const;

    // The player
    PROPERTY(int, Rank);
    PROPERTY(std::string, Name);
    PROPERTY(std::string, Uid);
    PROPERTY(std::string, AllianceId);
    PROPERTY(std::string, Pic);
    PROPERTY(int, picVer);
    PROPERTY(int, Kills);
    PROPERTY(int, Points);
    PROPERTY(int, Power);

    // His march
    PROPERTY(std::string, Uuid);
    PROPERTY(int, Num); // of soldiers
    PROPERTY(double, ArrivalTime);
    PROPERTY(double, StartTime);
    PROPERTY(int, State);
    PROPERTY(CCSafeObject<ValueArray>, Soldiers); // as the server sent them, and the next too
    PROPERTY(CCSafeObject<ValueArray>, Generals);

    // In a rally
    PROPERTY(std::string, TeamId);
    PROPERTY(int, TeamSoldier); // the room that is left in it
    PROPERTY(bool, IsLeader);

    // In a list
    PROPERTY(bool, Open);
    PROPERTY(int, Index);
    PROPERTY(bool, CanUse);
};
