#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueDict;

/** A friend, or who may become one. */
class FriendInfo : public RefObject
{
public:
    enum Relation
    {
        stranger = 0,
        normalFriend = 1,
        starFriend = 2,
        appliedByMe = 3,
        applyingToMe = 4,
        recruited = 5
    };

    static FriendInfo* create();
    static FriendInfo* create(ValueDict* data);
    /** Changes only what the data name, and `recruitStat`. */
    void updateInfo(ValueDict* data);

    std::string pic;
    int picVer = 0;
    int serverId = 0;
    int relation = stranger;
    int recruitStat = 0;
    double vipEndTime = 0; // in server milliseconds, as `offLineTime`
    std::string allianceId;
    int vipLevel = 0;
    std::string uid;
    int crossFightSrcServerId = 0;
    double offLineTime = 0;
    int lastUpRecruitTime = 0; // in server seconds
    int evalLevel = 0;
    int gmFlag = 0;
    std::string name;
    int online = 0;
    int rank = 0;
    double power = 0;
    std::string abbr;
    std::string lang;
    int mainBuildingLevel = 0;
    std::string description;
    int intimacy = 0;
    bool isVisit = false;
    int type = 0; // 1 also on the social network
    std::string fbid;
    int level = 0;
    bool canSend = true; // energy for the titans
};
