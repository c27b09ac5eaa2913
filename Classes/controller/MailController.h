#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/RefObject.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"

#include <string>
#include <vector>

class HttpClient;
class HttpRequest;
class HttpResponse;
class JsonItem;
class MailClearDenseCellFogInfo;
class MailDialogInfo;
class MailInfo;
class MailListInfo;
class MailMonsterCellInfo;
class MailResourceCellInfo;
class MailResourceHelpCellInfo;

/**
 * The mail box. The mails and the counters of their folders lie in `GlobalData`; this keeps both in step with
 * the server and with the shell's mail window. GL thread only.
 *
 * Reading and deleting take effect at once and are not undone when the server refuses; the next log-in brings
 * its counts. A key under which nothing is stored ends an operation without a change.
 */
class MailController : public RefObject
{
public:
    // Notices, without an object where none is named
    static constexpr const char* mailListChange = "mailListChange"; // for a pushed mail, a delay in seconds
    static constexpr const char* savedMailListChange = "mailsaveListChange";
    static constexpr const char* mailListDelete = "mailListDelete"; // the caller's row or tab, if any
    static constexpr const char* mailContentRead = "mailContentRead";
    static constexpr const char* mailListAdd = "mailListAdd"; // how many a page has brought
    static constexpr const char* conversationChange = "mailPerson_Chat_Change";
    static constexpr const char* resourceListChange = "mailResource_List_Change"; // gathered or sent
    static constexpr const char* monsterListChange = "mailMonster_List_Change";
    static constexpr const char* fogListChange = "mailClearDenseFog_change";
    static constexpr const char* rewardTaken = "mailGetRewardRefresh"; // the mail's uid
    static constexpr const char* saveRefused = "mail_save_refused";
    static constexpr const char* mailSent = "mail_send_success";
    static constexpr const char* giftSent = "mail_send_gift_success"; // 1, or 0 when it was refused

    static constexpr int pageSize = 20;
    /** Seconds: the outcome of a fight is not told while it is still seen on the map. */
    static constexpr float battleDelay = 10;
    static constexpr float noDelay = 0.001f;

    enum Box
    {
        personBox = 0,
        systemBox = 1,
        savedBox = 2
    };
    /** Why a mail outlasts the deletion of a selection; the greater reason is told. */
    enum Kept
    {
        notKept = 0,
        keptAsSaved = 1,
        keptForReward = 2
    };

    MailController();
    ~MailController() override;
    static MailController* getInstance();
    /** Forgets what was the account's. The switches and what happens once a run stay. */
    static void purgeData();

    // The store
    /** One that comes with its content is from a page: the counters include it already. */
    void addMail(ValueDict* mail, bool isReadContent, bool notify, float delay);
    void addMails(ValueArray* mails, bool isReadContent);
    void addMailToList(ValueDict* mail, bool isReadContent);
    /** The shell's window has closed. */
    void updateMailList();
    bool isMailFull(int box);
    /** The system's folder includes all but those of persons and notices. */
    int getCountByType(int folder);
    int getMailTabTypeByInfo(const MailInfo* mail);
    /** Only here, and a saved mail just leaves the saved box. Uids are joined by ",". */
    void removeMail(const std::string& uids);
    /** Here and on the server. The index is the caller's row, or -1. */
    void removeMail(const std::string& uids, const std::string& types, int index);
    /** Sorts the uids in place, the newest mail first. */
    ValueArray* getSortMailByTime(ValueArray* uids);
    void showMailWarning();

    // Requests
    /** Each uid and each type is followed by "|". */
    void readMailFromServer(const std::string& uids, const std::string& types);
    /** As the server names them, `num` are held already and `offset` are wanted. */
    void reloadMailMore(int category, int num, int offset);
    void notyfyReadMail(const std::string& uid, int type);
    void notyfyReadChatMail(const std::string& fromUser, bool isModerator);
    void removeMailFromServer(const std::string& uids, int num);
    void removeAllMailFromServer();
    /** False, and the player is told why, without a recipient or a text. */
    bool sendMail(const std::string& toName, const std::string& title, const std::string& contents,
                  const std::string& allianceId, const std::string& mailUid, bool getUnread, int type,
                  const std::string& thanksUid = "", bool flag = false);
    bool sendMailToServer(const std::string& toName, const std::string& title, const std::string& contents,
                          const std::string& sendLocalTime, const std::string& allianceId,
                          const std::string& mailUid, bool getUnread, int type, const std::string& targetUid,
                          const std::string& thanksUid, bool flag);

    // Marking as read
    void updateMailStatusByInfo(MailInfo* mail);
    void updateMaildStatusByUUID(const std::string& uid);
    void updateMailStatisByType(int folder);

    // The selection: single mails by their uids, and whole folders from the notices on by an empty uid
    void addToOpMails(const std::string& uid, int folder);
    void removeFromOpMails(const std::string& uid, int folder);
    void addFromUidsToOpMail(const std::string& fromUid);
    void removeFromUidFromOpMails(const std::string& fromUid);
    bool isInOpMails(const std::string& uid, int folder);
    void clearOpMails();
    bool canOp();
    /** Also takes the mails that have nothing to claim out of the selection. */
    bool canOpReward();
    void removeAllOpMails();
    /** What the order named. The counts are those that are left on the server, of each folder. */
    void endRemoveAllOpMails(const std::vector<std::string>& uids, const std::vector<int>& folders,
                             ValueDict* counts);
    /** Both remove what the server has deleted, and give a `Kept`. */
    int updateMailCount(const std::string& uid);
    int updateMailCountByType(int folder);
    bool rewardAllOpMails();
    void endRewardAllOpMails(const std::vector<std::string>& uids, const std::vector<int>& folders);
    /** The server's number of a folder is one less than ours. */
    static int folderOfServer(int number) { return number + 1; }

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
    /** The text id that describes an effect, or "". */
    std::string getAddDlgByNum(const std::string& number);
    /** "kills_dead" of the player's side. */
    std::string calculateKillandLoss(const MailInfo* report);

    // Readers and notices
    void openMailReadPop(const std::string& uid);
    /** The window keeps its own count of what is read. */
    void showMailPopupFromAnroid(MailInfo* mail);
    /** Of a battle by its report's uid, or of the latest hunt by "18". */
    void showMailTips(const std::string& mailId, const std::string& reportUid = "");
    /** Also gives what the fog has hidden. */
    void showClearDenseTips(ValueDict* params);

    // Reports that one mail gathers: a pushed one founds the list or leads it, a paged one goes to its end
    MailResourceCellInfo* createResourceCellInfo(ValueDict* message);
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
    void removeOneMailResource(const std::string& key, const std::string& entryUid, const std::string& type);
    void removeResourceMail(const std::string& key, int tab);

    // Conversations
    void pushMailDialogFirst(ValueDict* message);
    void addOneDialogToMailEnd(ValueDict* message, const std::string& key, int channel);
    /** Both take a message that is older than those held. */
    void addOneDialogToMail(MailInfo* thread, ValueDict* message, bool notify);
    void addOneDialogToMail(ValueDict* message, const std::string& key);
    /** The type is `MailType::sent`, or one of a moderator's. */
    void openMailDialogViewFirst(const std::string& name, const std::string& uid,
                                 const std::string& modLanguage, int type);
    void requestMoreMail(const std::string& partnerUid, const std::string& key, int held);
    void exitMailDialog(MailInfo* thread);
    void removeMailDialog(const std::string& key, const std::string& messageUid, const std::string& type);
    void removeDialogMail(const std::string& partnerUid, const std::string& key, int tab);

    // Translating their messages: all by the game server, once a run; one at a time by a web service
    void initTranslateMails();
    void backInitTranslateMails(ValueArray* result, const std::string& threadUids);
    void addLocalTranslate(MailDialogInfo* message);
    void localTranslate();
    void onMailLocalTranslate(HttpClient* client, HttpResponse* response);

    // Chat rooms
    /** A message as the server keeps it, in the form in which it pushes one. */
    ValueDict* parseChatRoomJsonMsg(const JsonItem* message, const JsonItem* body);
    /**
     * Null while chat rooms are off. `refresh` renews the room and its members; `listed` says that the caller
     * has stored the room; `live` that the message is new, and not an older one.
     */
    MailDialogInfo* parseChatRoomDic(ValueDict* message, bool refresh, bool listed, bool live);
    /** The room that is being composed; uids are joined by "|". */
    void setChatRoomInfo(const std::string& name, const std::string& memberNames,
                         const std::string& memberUids);
    void createChatRoom(const std::string& firstMessage);
    void createChatRoom(const std::string& memberNames, ValueArray* memberUids, const std::string& name,
                        const std::string& firstMessage);
    void inviteChatRoomMembers(const std::string& roomId, ValueArray* memberUids,
                               const std::string& memberNames);
    void kickChatRoomMembers(const std::string& roomId, ValueArray* memberUids,
                             const std::string& memberNames);
    void modifyChatRoomName(const std::string& roomId, const std::string& name);
    void sendChatRoomMsg(const std::string& roomId, const std::string& text,
                         const std::string& sendLocalTime);
    void quitChatRoom(const std::string& roomId);
    void quitAllChatRoom();
    void getChatRoomMember(const std::string& roomId);
    void initChatRoomList();
    /** The messages before the oldest one held, up to a page in all. */
    void getChatRoomMsgRecord(bool flag, const std::string& roomId);
    void requestChatRoomMsgRecord(bool flag, int firstSeqId, int count, const std::string& roomId);
    /** These three forget a room; the player stays its member. */
    void removeChatRoomDialog(const std::string& roomId, int tab);
    void removeSlectChatRoom(const std::string& roomId);
    void deleteChatRoomById(const std::string& roomId);
    void getAllianceMember();
    void searchPlayer(const std::string& name);

    // The shell's window, which has a store of its own
    void addMailFromAndroidToList(ValueDict* record, bool withContent);
    void deleteMailFromAndroid(int folder, int type, const std::string& mailUid, const std::string& fromUid);
    void deleteMailBySelectFromAndroid(const std::string& mailUids, const std::string& types);
    void getUpdateMail(const std::string& time);
    /** "x_y" */
    std::string getPointByOccupyIdx(int index);
    void handleMailMessage(MailInfo* thread, MailDialogInfo* message, bool isNew, int channel);
    void handleMailMessageForOpen(MailInfo* thread);
    void notifyMailMsgToAndroid(ValueArray* messages, const std::string& channelId,
                                const std::string& customName, bool isModerator);
    /** Puts mails, as the server gave them, where the window fetches them, and tells it so. */
    void stageMailData(ValueArray* mails, bool isFromSync);
    /** The window keeps these as texts in braces; each pair becomes a dictionary again. */
    ValueArray* parseWarEffect(const ValueArray* texts);
    void parseAbility(ValueDict* owner);
    void parseBattleContentAbility(const ValueArray* generals);

    virtual int getNewMailUnreadNum() { return m_newMailUnreadNum; }
    virtual void setNewMailUnreadNum(int count) { m_newMailUnreadNum = count; }
    virtual bool getIsSearchUser() { return m_isSearchUser; }
    virtual void setIsSearchUser(bool searching) { m_isSearchUser = searching; }
    virtual ValueDict* getTempChatRoomMsgDic() { return m_tempChatRoomMsgs; }
    virtual void setTempChatRoomMsgDic(ValueDict* messages) { m_tempChatRoomMsgs = messages; }
    virtual ValueArray* getChatRoomIdArray() { return m_chatRoomIds; }
    virtual void setChatRoomIdArray(ValueArray* ids) { m_chatRoomIds = ids; }
    virtual bool getChatRoomEnable() { return m_chatRoomEnable; }
    virtual void setChatRoomEnable(bool enabled) { m_chatRoomEnable = enabled; }
    virtual bool getIsNewMailListEnable() { return m_isNewMailListEnable; }
    virtual void setIsNewMailListEnable(bool enabled) { m_isNewMailListEnable = enabled; }
    virtual bool getIsNewMailUIEnable() { return m_isNewMailUIEnable; }
    virtual void setIsNewMailUIEnable(bool enabled) { m_isNewMailUIEnable = enabled; }
    virtual MailInfo* getOldOpenMailInfo();
    virtual void setOldOpenMailInfo(MailInfo* thread);
    virtual int getCurNotifyMailDataIndex() { return m_curNotifyMailDataIndex; }
    virtual void setCurNotifyMailDataIndex(int index) { m_curNotifyMailDataIndex = index; }

    /** What waits for the native window. */
    CCSafeObject<ValueDict> mailMsgBatches = ValueDict::create();
    CCSafeObject<ValueDict> mailDataBatches = ValueDict::create();
    bool delState = false; // the lists show what is ticked
    CCSafeObject<ValueArray> allianceMembers = ValueArray::create();
    std::string chatRoomName;
    std::string chatRoomMemberNames;
    std::string chatRoomMemberUids;

private:
    /** Of the class that its kind has. */
    MailInfo* createMail(ValueDict* mail);
    /** False for a kind that has no operation of its own, or gets its content another way. */
    bool refreshNoticeContent(int type, const std::string& uid, ValueDict* content);
    void foundList(MailListInfo* list, const char* notice);
    void announceMessage(MailInfo* thread, MailDialogInfo* message, bool isNew, int channel);
    void removeChatRoom(const std::string& roomId, const char* notice, RefObject* object);
    void translateNext();

    int m_newMailUnreadNum = 0; // as the window counts them
    bool m_isSearchUser = false;
    CCSafeObject<ValueDict> m_tempChatRoomMsgs = ValueDict::create();
    CCSafeObject<ValueArray> m_chatRoomIds = ValueArray::create();
    bool m_chatRoomEnable = false;
    bool m_isNewMailListEnable = false;       // the shell's window lists the mails
    bool m_isNewMailUIEnable = false;         // and shows them
    CCSafeObject<MailInfo> m_oldOpenMailInfo; // the conversation that is open in it
    int m_curNotifyMailDataIndex = 0;

    /** What was ticked since the order stays ticked. */
    void untick(const std::vector<std::string>& uids, const std::vector<int>& folders);

    std::vector<std::string> m_opMails;
    std::vector<std::string> m_opFromUids; // the partners of the selected conversations
    std::vector<int> m_opTypes;            // folders

    bool m_translateRequested = false;
    bool m_warningShown = false;
    CCSafeObject<MailDialogInfo> m_translatingDialog;
    const HttpRequest* m_translateRequest = nullptr; // its request; the client keeps that alive
    CCSafeObject<ValueArray> m_translateQueue = ValueArray::create();
};
