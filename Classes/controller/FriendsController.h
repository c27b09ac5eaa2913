#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueDict.h"

#include <map>
#include <string>
#include <vector>

class FriendInfo;
class ObjectCallback;

/** The player's friends, and who asks or was asked to become one. A record may be replaced at any time. */
class FriendsController : public RefObject
{
public:
    // Notices without an object
    static constexpr const char* getFriendDataSuc = "GET_FRIEND_DATA_SUC";
    static constexpr const char* clearNewFriendApply = "CLEAR_NEW_FRIEND_APPLY";
    static constexpr const char* updateFriendsListByFB = "UPDATE_FRIENDS_LIST_BY_FB";
    static constexpr const char* receiveMyApplyAccepted =
        "RECEIVE_MY_APPLY_ACCEPTED_PUSH";                                 // or a friend changed
    static constexpr const char* applyFriendFailed = "applyFriendFailed"; // refused or lost
    // Notices with the other player's uid
    static constexpr const char* hasNewFriendApply = "HAS_NEW_FRIEND_APPLY";
    static constexpr const char* applyFriendSendSuc = "APPLY_FRIEND_SEND_SUC";
    static constexpr const char* acceptFriendApplySuc = "ACCEPT_FRIEND_APPLY_SUC";
    static constexpr const char* rejectApplySuc = "REJECT_APPLY_SUC";
    static constexpr const char* deleteFriendSuc = "DELETE_FRIEND_SUC";
    static constexpr const char* upFriendStarSuc = "UP_FRIEND_STAR_SUC";
    static constexpr const char* downFriendNormalSuc = "DOWN_FRIEND_NORMAL_SUC";
    static constexpr const char* friendDescChangeSuc = "FRIEND_DESC_CHANGE_SUC";
    static constexpr const char* receiveApply = "RECEIVE_APPLY_PUSH";
    static constexpr const char* receiveMeDeleted = "RECEIVE_ME_DELETED_PUSH";

    /** Where a command writes into its reply whom it was about. */
    static constexpr const char* friendUidKey = "m_friendUid";

    static FriendsController* getInstance();
    static void purgeData();

    // Questions
    /** Among `m_friendDict`; null when absent. */
    FriendInfo* findFriend(const std::string& uid) const;
    /** A `FriendInfo::Relation`. */
    int getContactState(const std::string& uid) const;
    bool isStranger(const std::string& uid) const;
    bool isMyPutongFriend(const std::string& uid) const;
    bool isMyStarFriend(const std::string& uid) const;
    bool isBeingAppliedByMe(const std::string& uid) const;
    bool isApplyingMe(const std::string& uid) const;
    bool isRecruitedFriend(const std::string& uid) const;
    /** Of any kind. */
    bool isMyFriend(const std::string& uid) const;
    /** Also true for a stranger, who can't be visited. */
    bool isVisited(const std::string& uid) const;
    int getFriendlyDegree(const std::string& uid) const;
    int getApplyMeNum() const;
    /** By relation: how many are online, and how many there are. */
    void getNumByGroup(std::map<int, std::pair<int, int>>& counts) const;

    // Requests, each with its reply
    void startGetFriendsData();
    void endGetFriendsData(ValueDict* params);
    void startApplyFriend(const std::string& uid);
    void endApplyFriend(ValueDict* params);
    void startAcceptApply(const std::string& uid);
    void endAcceptApply(ValueDict* params);
    void startRejectApply(const std::string& uid);
    void endRejectApply(ValueDict* params);
    void startDeleteFriend(const std::string& uid);
    void endDeleteFriend(ValueDict* params);
    void startUpToStarFriend(const std::string& uid);
    void endUpToStarFriend(ValueDict* params);
    void startDownToNormalFriend(const std::string& uid);
    void endDownToNormalFriend(ValueDict* params);
    /** `failed` hears when the server doesn't take it. */
    void startChangeDescription(const std::string& uid, const std::string& text,
                                ObjectCallback* failed = nullptr);
    void endChangeDescription(ValueDict* params);
    void startVisit(const std::string& uid);
    void endVisit(ValueDict* params);
    /** The friends under "uids" have got their energy for the titans. */
    void updateFriendSendEnergyState(ValueDict* params);

    /** The pushes "push.contact.*". */
    void handleResponse(ValueDict* message);

    // The applications that the player has seen, kept on the device
    void addInfoToApplySeenLocal(const std::string& uid);
    void delInfoFromApplySeenLocal(const std::string& uid);
    bool bHasInfoInApplySeenLocal(const std::string& uid) const;
    /** He has seen those that wait now, and no others. */
    void resetLocalSeenApply();
    /** Tells of each that he has not. */
    void checkHasNewApplyForMe();

    // Friends on the social network who play too
    void onBindFBCheck(RefObject* object);
    void getFBwithFBUtilies(float seconds);
    void checkFBFriends(RefObject* friends);
    void updateFriendsWithFBinfo(ValueDict* params);
    void unBindFBUpdateLocalData(RefObject* binding);

    CCSafeObject<ValueDict> m_friendDict = ValueDict::create();  // FriendInfo by uid
    CCSafeObject<ValueDict> m_myApplyDict = ValueDict::create(); // whom the player asked
    bool m_isFriendsViewOpen = false;
    bool m_hasFriendsData = false;
    bool m_friendsEnabled = true;
    bool m_invitedAllFBFriends = false;
    bool canInvite = false; // friends to the titans

private:
    FriendsController();

    std::vector<FriendInfo*> getFriends() const;
    std::vector<std::string> getApplicants() const;
    void takeChange(ValueDict* params, const char* notice);
    void takeNewFriend(ValueDict* params, const char* notice);
    void onApplyPush(ValueDict* params);
    void onDeletePush(ValueDict* params);
    void onUpPush(ValueDict* params);
    void onChangePush(ValueDict* params);
};
