#pragma once

#include "engine/base/RefObject.h"

#include <string>

/** A friend in the social network. */
class FBFriendInfo : public RefObject
{
public:
    static FBFriendInfo* create() { return createWith<FBFriendInfo>(&FBFriendInfo::init); }

    std::string fbId;
    std::string name;
    std::string gameUid;
    int serverId = 0;
    int callHelp = 0; // 1 while he calls for help
    std::string pictureUrl;
    bool selected = false;
    bool isPlaceholder = false; // stands for one who can be invited

protected:
    virtual bool init() { return true; }
};
