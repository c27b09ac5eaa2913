#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/RefObject.h"
#include "engine/base/ValueDict.h"
#include "model/ChatInfo.h"

#include <string>
#include <vector>

/** Kingdom and alliance chat, and the notices that players buy. */
class ChatController : public RefObject
{
public:
    static ChatController* getInstance();
    static void purgeData();
    void receiveChat(ValueDict* params);
    void showLatestMessage(int channel);
    void getNewMsg(const std::string& summary);
    /** `dialog` is a text id that each reader sees in his own language, filled with `msgarr`. */
    bool sendCountryChat(const char* msg, int type, int post, const std::string& sendLocalTime,
                         const char* dialog, ValueArray* msgarr);
    void setDisableTranslateLang();
    void callQMApiForGoogleTranslate();
    /** Cuts the reply of the web service that translates. */
    void getTranslateInfo(const std::string& reply, std::string& sourceLanguage, std::string& translation);
    /** Hands ChatMailInfo records to the native window. */
    void notifyMsgToAndroid(ValueArray* records, int channelType, const std::string& channelId,
                            const std::string& customName, bool isModerator);
    virtual bool getIsNoticeOpen();
    virtual void setIsNoticeOpen(bool open);
    virtual int getNoticeShowTime();
    virtual void setNoticeShowTime(int seconds);
    virtual int getNoticeCharMax();
    virtual void setNoticeCharMax(int count);
    virtual int getNoticePrice();
    virtual void setNoticePrice(int gold);
    virtual double getNoticeBanTime();
    virtual void setNoticeBanTime(double serverSeconds);
    virtual int getBanTime();
    virtual void setBanTime(int seconds);

    int m_chatInterval = 1; // seconds between two posts
    int m_timeLabelInterval = 600; // seconds; a message that follows another sooner has no time over it
    std::string m_inputText;       // typed, and not sent yet
    int m_touchedIndex = 0;        // of the message whose row was tapped last
    bool m_firstCountryHistory = true;
    bool m_hasMoreCountry = true;
    bool m_hasMoreAlliance = true;
    std::vector<ChatInfo> m_countryList; // newest last
    std::vector<ChatInfo> m_allianceList;
    std::vector<ChatInfo> m_commentList;
    ChatInfo m_lastCountryMsg;
    ChatInfo m_lastAllianceMsg;
    std::string m_checkedAllianceId; // of the player whose line was tapped last

    /** What waits for the native window. */
    CCSafeObject<ValueDict> m_chatMsgStage = ValueDict::create();
    CCSafeObject<ValueDict> m_userInfoStage = ValueDict::create();
    CCSafeObject<ValueDict> m_userInfoCache = ValueDict::create();
};
