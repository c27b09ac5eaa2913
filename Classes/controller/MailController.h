#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/RefObject.h"
#include "engine/base/ValueDict.h"

#include <string>

class MailInfo;
class ValueArray;

/** The mails: folders, sending, and what goes to the native window. */
class MailController : public RefObject
{
public:
    // Notices, without an object
    static constexpr const char* mailListChange = "mailListChange";
    static constexpr const char* savedMailListChange = "mailsaveListChange";
    static constexpr const char* mailListDelete = "mailListDelete";
    static constexpr const char* mailContentRead = "mailContentRead";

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
    virtual int getNewMailUnreadNum();
    virtual void setNewMailUnreadNum(int count);
    virtual bool getChatRoomEnable();
    virtual void setChatRoomEnable(bool enabled);
    virtual bool getIsNewMailListEnable();
    virtual void setIsNewMailListEnable(bool enabled);
    virtual bool getIsNewMailUIEnable();
    virtual void setIsNewMailUIEnable(bool enabled);

    /** What waits for the native window. */
    CCSafeObject<ValueDict> mailMsgBatches = ValueDict::create();
    CCSafeObject<ValueDict> mailDataBatches = ValueDict::create();
    bool delState = false; // the lists show what is ticked
};
