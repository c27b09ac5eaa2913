#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueDict.h"

/** The players who came by the player's invitation. */
class InvitedFriendsListController : public RefObject
{
public:
    // Notices, without an object
    static constexpr const char* hasReward = "INVITED_FRIENDS_HAS_REWARD";
    static constexpr const char* clearReward = "INVITED_FRIENDS_CLEAR_REWARD";

    static InvitedFriendsListController* getInstance();
    static void purgeData();
    /** The push "push.invite.update". */
    void handleResponse(ValueDict* message);
    void endGetInvitedFriendsList(ValueDict* data);
    void endGetInvitedFriendsListLimit(ValueDict* data);

    CCSafeObject<ValueDict> m_invitedFriendDict = ValueDict::create();
    int m_invitedLimit = 50;
};
