#pragma once

#include <string>

class ValueArray;

/**
 * The social network, through the shell. What it answers later comes as a notice of
 * `CCSafeNotificationCenter`; texts and numbers that screens need afterwards stay in `UserDefaults`, under
 * the keys that stand beside the notices.
 */
class FBUtilies
{
public:
    // Notices. Those with an object say so.
    static constexpr const char* loginSucess =
        "MFBLoginSucess";                          // the user id; "tmpFaceBook_uid", "tmpFaceBook_Name"
    static constexpr const char* fans = "MFBFans"; // whether the player likes the fan page
    static constexpr const char* requestResult = "MFBRequestResult"; // "FB_RequestResult", "FB_RequestId"
    static constexpr const char* feedDialogResult = "MFBFeedDialogResult";      // something was shared
    static constexpr const char* requestUserId = "FB_request_user_id";          // the key has the same name
    static constexpr const char* friendsList = "MFBFriendsList";                // "installFriendsInfo"
    static constexpr const char* invitableFriends = "MFBInviteFriends";         // "inviteFriends"
    static constexpr const char* requestFriends = "FB_app_request_FriendsList"; // "appRequestFriends"
    static constexpr const char* headImgUrl = "MSG_GetHeadImgUrl";     // the address of the uploaded picture
    static constexpr const char* googleLoginSucess = "MGPLoginSucess"; // the Google account's id

    // Log-in
    static bool fbLogin();
    static void fbLogout();
    static bool fbIsLogin();
    static bool fbHasGranted(const std::string& permission);
    static void requestForMeInfo();
    static std::string getFacebookRewardKey() { return "FacebookLoginReward"; }

    // Friends
    static void getFBFriendList();
    static void getAppRequestList();
    static void inviteFriends();
    static void appInvite(const std::string& text);
    /** A request of the kind "0", "2" or "3" to each of these user ids. */
    static void postFBSelectedFriendList(const ValueArray* ids, const std::string& message,
                                         const std::string& kind);
    /** Friends come through the shell only; nothing asks the network directly. */
    static void getFriendsData() {}

    // Sharing and the fan page
    static void fbPublishFeedDialog(const std::string& name, const std::string& caption,
                                    const std::string& description, const std::string& link,
                                    const std::string& picture, int kind, const std::string& ref);
    static void fbSharePhotosByUrl(const std::string& picture, const std::string& caption);
    static void fbShareMessage(const std::string& first, const std::string& second, const std::string& third,
                               const std::string& fourth);
    static void fbPostAction(const std::string& action, const std::string& objectType,
                             const std::string& object);
    static void fbPostMethod(const std::string& first, const std::string& second, const std::string& third,
                             const std::string& fourth, const std::string& fifth, const std::string& sixth);
    static void fbShowFansWall();
    static void checkIsGameFans_FB();
    static void fbLike();
    static void removeLike();

    // Sharing through another app
    static void postFeed_FB(const std::string& text);
    static void postFeed_sina(const std::string& text);
    static void postFeed_email(const std::string& subject, const std::string& text);
    static void postFeed_market();

    // Events that the network counts
    static void appEventPurchaseItem(int value, int playerLevel, int mainCityLevel, int itemId,
                                     const std::string& item, int price, int count, int sum,
                                     const std::string& from);
    static void appEventShareLog(const std::string& server, int playerLevel, int mainCityLevel,
                                 const std::string& what);
    /** "request" or "feed". */
    static void appEventFBEntrance(const std::string& entrance);
    static void appEventSpeedUp(int mainCityLevel, int playerLevel, int source, int goldSteps);
    static void appEventGiftPackage(const std::string& offer, const std::string& name, int amount,
                                    int mainCityLevel, int playerLevel);
    static void appEventHireWorker(int mainCityLevel, int playerLevel);
    static void appEventLevelUp(int playerLevel);
    static void appEventAllianceHonorExchange(const std::string& item, int itemId, int mainCityLevel,
                                              int playerLevel, int memberRank);
    static void appEventAllianceScoreUsage(const std::string& item, int itemId, int memberRank);
    static void appEventCityEffectLog(int mainCityLevel, int playerLevel);
};
