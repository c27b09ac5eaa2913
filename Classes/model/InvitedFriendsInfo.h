#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueDict;

/** A player who came by the own player's invitation. */
class InvitedFriendsInfo : public RefObject
{
public:
    static InvitedFriendsInfo* create();
    static InvitedFriendsInfo* create(ValueDict* data);
    /** Changes only what the data name, and `nextLv`. */
    virtual void updateInfo(ValueDict* data);
    /** His castle is high enough for the next reward. */
    bool hasReward() const { return mainLv >= nextLv; }

    static constexpr int never = 999;

    std::string inviteeUid;
    int mainLv = 0;
    std::string pic;
    int server = 0;
    std::string name;
    std::string abbr;
    int level = 0;
    int nextLv = 0; // of his castle, for the next reward
};
