#pragma once

#include <string>

class ValueDict;

/**
 * What the app shell knows of the device and does for it. A shell that lacks a method costs a log line and
 * gives the empty default.
 */
class CCDevice
{
public:
    // The device and this app
    /** Such as "pt_BR". */
    static std::string getLanguage();
    static std::string getVersionName();
    static std::string getVersionCode();
    static std::string getHandSetInfo();
    static std::string getDeviceUid();
    static std::string getDeviceModel();
    static std::string getOSVersion();
    static std::string getAccountInfo();
    /** The Google advertising id. */
    static std::string getGaid();
    static std::string getSDcardPath();
    /** Room for a pack of this size. */
    static bool hasEnoughSpace(int amount);
    static bool isExternalStoragePermissionsAvaiable();

    static std::string clipboardGetText();
    static void clipboardSetText(const std::string& text);
    static void openURL(const std::string& url);
    static void sendMail(const std::string& first, const std::string& second, const std::string& third);
    static void rateApp();
    /** The shell lets the player pick a picture and uploads it as the head picture. */
    static void onUploadPhoto(int uid, int source, int flag);
    static void finishGame();
    /** Nobody needs it: always "". */
    static std::string base64Encode(const void* bytes, size_t length);

    // The store and its accounts; platform 0 is Google Play
    static std::string getChannel();
    /** Such as "market_global", "tstore" or "cn_mi". */
    static std::string getPublishChannel();
    /** Opens this address or store page. */
    static void updateVersion(const std::string& url);
    static void doPlatformLoading();
    static void doPlatformLogin();
    /** Whether the store's platform has a dialog of its own for leaving the game. */
    static bool needPlatformQuit();
    static void doPlatformQuit();
    static void login_Platform(int platform);
    static void logout_Platform(int platform);
    static bool isAvailable_Platform(int platform);
    static bool isConnected_Platform(int platform);
    /** "userName", "userId" and "is_connect", as far as they are known. */
    static ValueDict* getLoginedInfo_Platform(int platform);
    static void GooglePlusLogin();
    static void GooglePlusLogout();
    static bool GooglePlusIsLogin();

    // Notices of the device
    /** `delay` seconds ahead; a later one under the same id replaces it. */
    static void pushNotice(int id, int delay, const std::string& text, const std::string& sound,
                           const std::string& kind);
    /** -1 stands for all of them. */
    static void cancelNotice(int id);
    static std::string getPushRecordData();
    static std::string getPushClickData();
    static void clearPushCache();

    // Whom the shell's services deal with
    static void setTestinUser(const std::string& uid);
    static void doPlatformCollectUserInfo(const std::string& uid, const std::string& name,
                                          const std::string& level);
};
