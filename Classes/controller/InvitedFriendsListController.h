#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueDict.h"

#include <map>
#include <string>

class InvitedFriendsInfo;
class ObjectCallback;

/** The players who came by the player's invitation, and what he gets when they grow. */
class InvitedFriendsListController : public RefObject
{
public:
    // Notices, without an object
    static constexpr const char* hasReward = "INVITED_FRIENDS_HAS_REWARD";
    static constexpr const char* clearReward = "INVITED_FRIENDS_CLEAR_REWARD";

    static InvitedFriendsListController* getInstance();
    static void purgeData();

    int getInvitedNum() const { return m_invitedFriendDict->count(); }
    /** Counts by item id, for friends whose castle has that level. */
    static std::map<std::string, int> getRewardItemByLevel(int level);

    /** Claims the next reward for a friend. The callback hears only when no reply comes. */
    void startGetReward(const std::string& inviteeUid, ObjectCallback* callback);
    void endGetReward(ValueDict* params, const std::string& inviteeUid);

    /** The list comes with the log-in. */
    void startGetInvitedFriendsList() {}
    void endGetInvitedFriendsList(ValueDict* data);
    void endGetInvitedFriendsListLimit(ValueDict* data);
    /** Replaces a friend's record; a stranger's is dropped. */
    void updateLocalList(ValueDict* record);
    /** The push "push.invite.update". */
    void handleResponse(ValueDict* message);

    CCSafeObject<ValueDict> m_invitedFriendDict = ValueDict::create(); // InvitedFriendsInfo by uid
    int m_invitedLimit = 50;                                           // of those that count
    bool m_listInitialised = false;
};
