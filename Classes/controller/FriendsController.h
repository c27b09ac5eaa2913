#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueDict.h"

#include <string>

/** The player's friends. */
class FriendsController : public RefObject
{
public:
    // Notices; their object is a friend's uid where there is one
    static constexpr const char* getFriendDataSuc = "GET_FRIEND_DATA_SUC";
    static constexpr const char* hasNewFriendApply = "HAS_NEW_FRIEND_APPLY";
    static constexpr const char* clearNewFriendApply = "CLEAR_NEW_FRIEND_APPLY";
    static constexpr const char* updateFriendsListByFB = "UPDATE_FRIENDS_LIST_BY_FB";

    static FriendsController* getInstance();
    static void purgeData();
    /** The pushes "push.contact.*". */
    void handleResponse(ValueDict* message);
    void startGetFriendsData();
    void checkHasNewApplyForMe();

    CCSafeObject<ValueDict> m_friendDict = ValueDict::create();  // FriendInfo by uid
    CCSafeObject<ValueDict> m_myApplyDict = ValueDict::create(); // whom the player asked
    bool m_isFriendsViewOpen = false;
    bool m_hasFriendsData = false;
    bool m_friendsEnabled = true;
    bool m_invitedAllFBFriends = false;
};
