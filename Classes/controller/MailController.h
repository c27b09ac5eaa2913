#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/RefObject.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"

#include <string>

class MailClearDenseCellFogInfo;
class MailDialogInfo;
class MailInfo;
class MailMonsterCellInfo;
class MailResourceCellInfo;
class MailResourceHelpCellInfo;

/** The mails: folders, sending, and what goes to the native window. */
class MailController : public RefObject
{
public:
    // Notices, without an object where none is named
    static constexpr const char* mailListChange = "mailListChange";
    static constexpr const char* savedMailListChange = "mailsaveListChange";
    static constexpr const char* mailListDelete = "mailListDelete";
    static constexpr const char* mailContentRead = "mailContentRead";
    static constexpr const char* mailListAdd = "mailListAdd";          // how many a page has brought
    static constexpr const char* rewardTaken = "mailGetRewardRefresh"; // the mail's uid
    static constexpr const char* mailSent = "mail_send_success";
    static constexpr const char* giftSent = "mail_send_gift_success"; // 1, or 0 when it was refused

    static MailController* getInstance();
    /** Sorts the uids in place, the newest mail first. */
    ValueArray* getSortMailByTime(ValueArray* uids);
    void addMail(ValueDict* mail, bool isReadContent, bool post, float delay);
    /** Box 0 are persons, 1 the system, 2 saved mails. */
    bool isMailFull(int box);
    bool sendMail(const std::string& toName, const std::string& title, const std::string& contents,
                  const std::string& allianceId, const std::string& mailUid, bool getUnread, int type,
                  const std::string& thanksUid = "", bool flag = false);
    void clearOpMails();
    void showMailTips(const std::string& mailId);
    void showMailPopupFromAnroid(MailInfo* mail);
    void endRemoveAllOpMails(ValueDict* counts);
    void endRewardAllOpMails();

    // The content of a stored mail, by its kind
    void refreshMailContent(const std::string& uid, ValueDict* content);
    void refreshMailContent(const std::string& uid, const std::string& text);
    void refreshMailDialogContent(const std::string& uid, ValueDict* content);
    void refreshGeneralTrainConten(const std::string& uid, ValueDict* content);
    void refreshDetectContent(const std::string& uid, ValueDict* content);
    void refreshOcupyContnet(const std::string& uid, ValueDict* content);
    void refreshDiGongContnet(const std::string& uid, ValueDict* content);
    void refreshExploreContnet(const std::string& uid, ValueDict* content);
    void refreshAllianceInviteContnet(const std::string& uid, ValueDict* content);
    void refreshAllianceApplyContnet(const std::string& uid, ValueDict* content);
    void refreshAllianceKickOutContent(const std::string& uid, ValueDict* content);
    void refreshRefuseAllApplyContent(const std::string& uid, ValueDict* content);
    void refreshInviteTeleportContent(const std::string& uid, ValueDict* content);
    void refreshWorldBossConten(const std::string& uid, ValueDict* content);
    void refreshHoldZone(const std::string& uid, ValueDict* content);
    void refreshDragonAction(const std::string& uid, ValueDict* content);

    // Reports that one mail gathers: a pushed one founds the list or leads it, a paged one goes to its end
    void pushMailResourceFirst(ValueDict* message);
    void pushMailResourceHelpFirst(ValueDict* message);
    void pushMailMonsterFirst(ValueDict* message);
    void pushMailDenseFogFirst(ValueDict* message);
    void pushMailDragonFirst(ValueDict* message);
    void addOneResourceToMail(ValueDict* message, const std::string& key);
    void addOneResourceHelpToMail(ValueDict* message, const std::string& key);
    void addOneMonsterToMail(ValueDict* message, const std::string& key);
    void addOneDenseToMail(ValueDict* message, const std::string& key);
    void addOneDragonToMail(ValueDict* message, const std::string& key);
    void addOneResourceToMail(ValueDict* entry, MailResourceCellInfo* list);
    void addOneResourceHelpToMail(ValueDict* entry, MailResourceHelpCellInfo* list);
    void addOneMonsterToMail(ValueDict* entry, MailMonsterCellInfo* list);
    void addOneDenseToMail(ValueDict* entry, MailClearDenseCellFogInfo* list);
    void showClearDenseTips(ValueDict* params);

    // Conversations and chat rooms
    void pushMailDialogFirst(ValueDict* message);
    void addOneDialogToMailEnd(ValueDict* message, const std::string& key, int channel);
    void addOneDialogToMail(MailInfo* thread, ValueDict* message, bool notify);
    void backInitTranslateMails(ValueArray* result, const std::string& threadUids);
    MailDialogInfo* parseChatRoomDic(ValueDict* message, bool refresh, bool listed, bool live);

    // The native window
    void notifyMailMsgToAndroid(ValueArray* messages, const std::string& channelId,
                                const std::string& customName, bool isModerator);
    /** Puts mails, as the server gave them, where the window fetches them, and tells it so. */
    void stageMailData(ValueArray* mails, bool isFromSync);

    virtual int getNewMailUnreadNum();
    virtual void setNewMailUnreadNum(int count);
    virtual ValueArray* getChatRoomIdArray() { return m_chatRoomIds; }
    virtual void setChatRoomIdArray(ValueArray* ids) { m_chatRoomIds = ids; }
    virtual bool getChatRoomEnable() { return m_chatRoomEnable; }
    virtual void setChatRoomEnable(bool enabled) { m_chatRoomEnable = enabled; }
    virtual bool getIsNewMailListEnable() { return m_isNewMailListEnable; }
    virtual void setIsNewMailListEnable(bool enabled) { m_isNewMailListEnable = enabled; }
    virtual bool getIsNewMailUIEnable();
    virtual void setIsNewMailUIEnable(bool enabled);
    virtual int getCurNotifyMailDataIndex() { return m_curNotifyMailDataIndex; }
    virtual void setCurNotifyMailDataIndex(int index) { m_curNotifyMailDataIndex = index; }

    /** What waits for the native window. */
    CCSafeObject<ValueDict> mailMsgBatches = ValueDict::create();
    CCSafeObject<ValueDict> mailDataBatches = ValueDict::create();
    bool delState = false; // the lists show what is ticked

private:
    CCSafeObject<ValueArray> m_chatRoomIds = ValueArray::create();
    bool m_chatRoomEnable = false;
    bool m_isNewMailListEnable = false; // the shell's window lists the mails
    int m_curNotifyMailDataIndex = 0;
};
