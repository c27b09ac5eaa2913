#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/RefObject.h"
#include "engine/base/ValueDict.h"
#include "model/ChatInfo.h"

#include <deque>
#include <string>
#include <vector>

class CommandBase;
class HttpClient;
class HttpRequest;
class HttpResponse;

/** Kingdom and alliance chat, and the notices that players buy. */
class ChatController : public RefObject
{
public:
    static constexpr const char* updated = "chat_update"; // a notice without an object

    static ChatController* getInstance();
    static void purgeData();

    // Messages
    /** Of a kind of `ChatInfo::Type`. */
    ChatInfos& messagesOf(int type);
    /** The one of that id, wherever it lies by now; null when it is gone. */
    ChatInfo* find(int type, int id);
    /** Nobody gets a blank text; the player hears why. */
    static bool refuseBlank(const char* text);
    /** False for a blank text. `dialog` is a text id that each reader sees in his own language, filled with
     * `msgarr`. */
    bool sendCountryChat(const char* msg, int type, int post, const std::string& sendLocalTime,
                         const char* dialog, ValueArray* msgarr);
    bool sendSelfChat(const char* /*msg*/, const char* /*name*/, const char* /*uid*/) { return true; }
    void receiveChat(ValueDict* params);
    /** Paid for with gold, or else with the item. */
    void sendNotice(const std::string& msg, int itemId, bool usePoint, const std::string& sendLocalTime);

    // History
    /** The next older page; false when there is none. */
    bool sendRequestChat(int type);
    /** What asks for it. */
    CommandBase* olderMessages(int type);
    /** The next older page for the native window, which asks in any case. */
    bool sendRequestChatFromAndroid(int type);
    void retRequestChat(ValueDict* params, int type);
    void receiveNoMessage(int type);
    void showLatestMessage(int channel);
    /** What the window lacks: of each channel its id and the last message that it has. */
    void getNewMsg(const std::string& summary);
    void getNewMailMsg(const std::string& summary);

    // The native window gets ChatMailInfo records.
    void notifyChatMsgToAndroid(ValueArray* records);
    void notifyMsgToAndroid(ValueArray* records, int channelType, const std::string& channelId,
                            const std::string& customName, bool isModerator);
    void notifyChatMsgToIOS(ValueArray* /*records*/, int /*channelType*/, const std::string& /*id*/) {}
    void notifyMsgToIOS(ValueArray* records, int channelType, const std::string& id);

    // Bans and blocks
    /** For how long the place in the list of choices stands: 0 to 3. */
    static int getBanTime(int index);
    void banPlayer(const std::string& uid, int timeIndex);
    /** The sender's messages tell until when he may not write, and whose word that is; 0 when he may. */
    static void markBan(ChatInfos& messages, const std::string& uid, const std::string& moderator,
                        int worldTime);
    void unBanPlayer(const std::string& uid);
    void shieldPlayer(const std::string& uid);
    void unShieldPlayer(const std::string& uid, const std::string& name);

    // Other players
    void getMultiUserInfo(const std::vector<std::string>& uids);
    void getMultiUserInfoCallback(ValueDict* params);
    void reportCustomHeadPic(const std::string& uid);
    void testMailCommand();

    // What a message links to
    void sendMail(const std::string& name, const std::string& uid);
    void showPlayerInfo(const std::string& uid);
    void viewBattleReport(const std::string& uid, const std::string& reportId);
    void viewDetectReport(const std::string& uid, const std::string& reportId);
    void viewEquipment(const std::string& itemId);
    void joinAnnounceInvitation(const std::string& allianceId);
    void inviteJoinAlliance(const std::string& uid, const std::string& name);
    /** Tells the alliance whom the player has invited. */
    void announceInvitation(const std::string& name);
    void joinAlliance(const std::string& uid);
    void joinAllianceBtnClick();

    // Translation
    void addLocalTranslate(const ChatInfo* message);
    void callQMApiForGoogleTranslate();
    /** Cuts the reply of the web service that translates. */
    void getTranslateInfo(const std::string& reply, std::string& sourceLanguage, std::string& translation);
    void setDisableTranslateLang();

    // Settings
    virtual bool getIsNoticeOpen() { return m_isNoticeOpen; }
    virtual void setIsNoticeOpen(bool open) { m_isNoticeOpen = open; }
    virtual int getNoticeShowTime() { return m_noticeShowTime; }
    virtual void setNoticeShowTime(int seconds) { m_noticeShowTime = seconds; }
    virtual int getNoticeCharMax() { return m_noticeCharMax; }
    virtual void setNoticeCharMax(int count) { m_noticeCharMax = count; }
    virtual int getNoticePrice() { return m_noticePrice; }
    virtual void setNoticePrice(int gold) { m_noticePrice = gold; }
    virtual double getNoticeBanTime() { return m_noticeBanTime; }
    virtual void setNoticeBanTime(double serverSeconds) { m_noticeBanTime = serverSeconds; }
    /** Chosen for the next ban. */
    virtual int getBanTime() { return m_banTime; }
    virtual void setBanTime(int seconds) { m_banTime = seconds; }

    std::string m_searchUid;       // whom the last search has found
    int m_chatInterval = 1;        // seconds between two posts
    int m_timeLabelInterval = 600; // seconds; a message that follows another sooner has no time over it
    bool m_hasMoreCountry = true;
    bool m_hasMoreAlliance = true;
    std::string m_inputText;         // typed, and not sent yet
    std::string m_checkedAllianceId; // of the player whose line was tapped last
    int m_touchedIndex = 0;          // of the message whose row was tapped last
    ChatInfos m_countryList;
    ChatInfos m_allianceList;
    ChatInfos m_commentList;
    // Of the highest sequence number; 0 before the first
    ChatInfo m_lastCountryMsg;
    ChatInfo m_lastAllianceMsg;

    /** What waits for the native window. */
    CCSafeObject<ValueDict> m_chatMsgStage = ValueDict::create();
    CCSafeObject<ValueDict> m_userInfoStage = ValueDict::create();
    /** What the window knows of players, by uid. */
    CCSafeObject<ValueDict> m_userInfoCache = ValueDict::create();

private:
    struct Translated
    {
        int type;
        int id;
    };

    void requestPage(int type);
    void stageUserInfo(ValueArray* users);
    void joinAnnounceInvitationSuccess(RefObject* result);
    void viewBattleReportSuccess(RefObject* result);
    void viewDetectReportSuccess(RefObject* result);
    void inviteFunc(RefObject* result);
    void joinAllianceCallback(RefObject* result);
    void translateNext();
    void localTranslate(const ChatInfo& message);
    void onLocalTranslate(HttpClient* client, HttpResponse* response);

    bool m_isNoticeOpen = false;
    int m_noticeShowTime = 2; // seconds
    int m_noticeCharMax = 140;
    int m_noticePrice = 0;
    double m_noticeBanTime = 0;
    int m_banTime = 0;
    // Asked for, and not come yet
    std::string m_battleReportId;
    std::string m_battleReportPlayerUid;
    std::string m_detectReportId;
    std::string m_detectReportPlayerUid;
    std::string m_inviteName;

    std::deque<Translated> m_translateQueue;   // the first one is under way
    HttpRequest* m_translateRequest = nullptr; // only compared
};
