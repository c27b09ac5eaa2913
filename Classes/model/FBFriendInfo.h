#pragma once

#include "engine/base/RefObject.h"

#include <string>

/** A friend on the social network, or a place in a row of them that invites another. */
class FBFriendInfo : public RefObject
{
public:
    static FBFriendInfo* create();
    static FBFriendInfo* create(const std::string& fbId, const std::string& name,
                                const std::string& pictureUrl = "");
    virtual bool init() { return true; }

    std::string fbId;
    std::string name;
    std::string gameUid; // this one and the next two as the game server knows him
    int serverId = 0;
    int callHelp = 0; // 1: he calls for help with his mine
    std::string pictureUrl;
    bool selected = false;
    bool isPlaceholder = false;
};
