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
    int uuid2buildTypeId(const std::string& uuid);

    std::string uuid; // of the building
    int buildTypeId = 0;
    std::string friendUid;
    std::string name;
    std::string pic;
    std::string abbr;
    int level = 0;
    int endTime = 0; // in world seconds
};
