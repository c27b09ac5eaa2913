#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueDict;

/** A friend who garrisons one of the player's buildings. */
class QBFriendsGarrisonInfo : public RefObject
{
public:
    QBFriendsGarrisonInfo() = default;
    explicit QBFriendsGarrisonInfo(ValueDict* data);
    void setData(ValueDict* data);
    /** 0 when the player has no such building. */
    static int uuid2buildTypeId(const std::string& uuid);

    std::string uuid; // of the building
    int buildTypeId = 0;
    std::string friendUid;
    std::string name;
    std::string pic;
    std::string abbr;
    int level = 0;
    int endTime = 0; // in world seconds
};

/** What a garrison does for a type of building: a row of the group "garrisonBuilding". */
class QBFriendsGarrisonConfigInfo
{
public:
    QBFriendsGarrisonConfigInfo() = default;
    explicit QBFriendsGarrisonConfigInfo(ValueDict* row);
    void setdata(ValueDict* row);

    int id = 0;
    int buildingtype = 0;
    std::string effect; // "number;value|number;value", each for one level of the friend
    std::string name1;  // text ids of the effects, in their order
    std::string name2;
    std::string name3;
    int level = 0; // the building's, at least
};
